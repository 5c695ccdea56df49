package app.velqa;

import android.app.Notification;
import android.app.Service;
import android.content.Intent;
import android.os.Build;
import android.os.IBinder;
import com.getcapacitor.Logger;

/**
 * Android ends an app that rests, unless a service with a notification of its own keeps it. The processor may sleep
 * meanwhile: a notification and a call's sound wake it by themselves.
 */
public class AwakeService extends Service {

    /** Each start changes what the one service says and is. */
    @Override
    public int onStartCommand(Intent asked, int flags, int startId) {
        int id = asked.getIntExtra("id", 0);
        Notification notice = asked.getParcelableExtra("notice");
        try {
            if (Build.VERSION.SDK_INT < Build.VERSION_CODES.Q) startForeground(id, notice);
            else startForeground(id, notice, asked.getIntExtra("kind", 0));
        } catch (RuntimeException refusal) {
            Logger.warn("The app does not stay awake: " + refusal.getMessage());
            stopSelf();
        }
        return START_NOT_STICKY;
    }

    @Override
    public IBinder onBind(Intent intent) {
        return null;
    }
}
