package app.velqa;

import static android.view.WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON;

import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.Context;
import android.content.Intent;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** What no plug-in offers. */
@CapacitorPlugin(name = "Phone")
public class PhonePlugin extends Plugin {

    private static PhonePlugin running;
    private static JSObject waiting;

    /** A notification was tapped. A tap that starts the app waits until somebody listens. */
    static synchronized void tell(JSObject tap) {
        if (running == null) waiting = tap;
        else running.notifyListeners("tap", tap, true);
    }

    /** WeChat's own code would tell it too, but must not run before the person has agreed to that. */
    @PluginMethod
    public void hasApp(PluginCall call) {
        boolean isThere = getContext().getPackageManager().getLaunchIntentForPackage(call.getString("id", "")) != null;
        call.resolve(new JSObject().put("isThere", isThere));
    }

    @PluginMethod
    public void keepOn(PluginCall call) {
        boolean isOn = Boolean.TRUE.equals(call.getBoolean("isOn"));
        getActivity().runOnUiThread(() -> {
            getActivity().getWindow().setFlags(isOn ? FLAG_KEEP_SCREEN_ON : 0, FLAG_KEEP_SCREEN_ON);
            call.resolve();
        });
    }

    /** Shows a notification, or changes the one that has this number. */
    @PluginMethod
    public void showNotice(PluginCall call) {
        Context context = getContext();
        String channel = call.getString("channelId");
        String name = call.getString("channelName");
        notices().createNotificationChannel(new NotificationChannel(channel, name, NotificationManager.IMPORTANCE_LOW));

        Intent app = context.getPackageManager().getLaunchIntentForPackage(context.getPackageName());
        Notification.Builder notice = new Notification.Builder(context, channel)
            .setSmallIcon(R.drawable.velqa)
            .setContentTitle(call.getString("title"))
            .setContentText(call.getString("content"))
            .setContentIntent(PendingIntent.getActivity(context, 0, app, PendingIntent.FLAG_IMMUTABLE))
            .setOnlyAlertOnce(true);
        Integer percent = call.getInt("percent");
        if (percent != null) notice.setProgress(100, percent, false);
        notices().notify(call.getInt("id", 0), notice.build());
        call.resolve();
    }

    @PluginMethod
    public void hideNotice(PluginCall call) {
        notices().cancel(call.getInt("id", 0));
        call.resolve();
    }

    private NotificationManager notices() {
        return getContext().getSystemService(NotificationManager.class);
    }

    @Override
    public void load() {
        synchronized (PhonePlugin.class) {
            running = this;
            if (waiting != null) tell(waiting);
            waiting = null;
        }
    }

    @Override
    protected void handleOnDestroy() {
        synchronized (PhonePlugin.class) {
            if (running == this) running = null;
        }
    }
}
