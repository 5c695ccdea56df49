package app.velqa;

import static android.view.WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON;

import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.ActivityNotFoundException;
import android.content.Intent;
import android.net.Uri;
import android.provider.Settings;
import androidx.activity.result.ActivityResult;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.ActivityCallback;
import com.getcapacitor.annotation.CapacitorPlugin;

/** What no plug-in offers. */
@CapacitorPlugin(name = "Phone")
public class PhonePlugin extends Plugin {

    private static PhonePlugin running;
    private static JSObject waiting;

    /** The push service could not tie this phone to a person. */
    static synchronized void tellAliasFailed() {
        if (running != null) running.notifyListeners("aliasFailed", new JSObject());
    }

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
        notices().notify(call.getInt("id", 0), draw(call));
        call.resolve();
    }

    @PluginMethod
    public void hideNotice(PluginCall call) {
        notices().cancel(call.getInt("id", 0));
        call.resolve();
    }

    /** Behind other apps too, under this notification, until `rest`. Once more changes what it says and is. */
    @PluginMethod
    public void stayAwake(PluginCall call) {
        Intent service = new Intent(getContext(), AwakeService.class)
            .putExtra("id", call.getInt("id", 0))
            .putExtra("notice", draw(call))
            .putExtra("kind", call.getInt("kind", 0));
        try {
            getContext().startService(service);
            call.resolve();
        } catch (IllegalStateException isBehindOthers) {
            call.reject(isBehindOthers.getMessage());
        }
    }

    @PluginMethod
    public void rest(PluginCall call) {
        getContext().stopService(new Intent(getContext(), AwakeService.class));
        call.resolve();
    }

    /** Whether the app may stand above others. Only then it can come to the front by itself. */
    @PluginMethod
    public void mayStandAbove(PluginCall call) {
        call.resolve(new JSObject().put("isAllowed", Settings.canDrawOverlays(getContext())));
    }

    @PluginMethod
    public void askToStandAbove(PluginCall call) {
        Uri app = Uri.parse("package:" + getContext().getPackageName());
        try {
            startActivityForResult(call, new Intent(Settings.ACTION_MANAGE_OVERLAY_PERMISSION, app), "answerAbove");
        } catch (ActivityNotFoundException hasNoSuchSetting) {
            mayStandAbove(call);
        }
    }

    @ActivityCallback
    private void answerAbove(PluginCall call, ActivityResult result) {
        if (call != null) mayStandAbove(call);
    }

    @PluginMethod
    public void comeToFront(PluginCall call) {
        getContext().startActivity(launch());
        call.resolve();
    }

    private Notification draw(PluginCall call) {
        String channel = call.getString("channelId");
        String name = call.getString("channelName");
        notices().createNotificationChannel(new NotificationChannel(channel, name, NotificationManager.IMPORTANCE_LOW));

        Notification.Builder notice = new Notification.Builder(getContext(), channel)
            .setSmallIcon(R.drawable.velqa)
            .setContentTitle(call.getString("title"))
            .setContentText(call.getString("content"))
            .setContentIntent(PendingIntent.getActivity(getContext(), 0, launch(), PendingIntent.FLAG_IMMUTABLE))
            .setOnlyAlertOnce(true);
        Integer percent = call.getInt("percent");
        if (percent != null) notice.setProgress(100, percent, false);
        return notice.build();
    }

    private Intent launch() {
        return getContext().getPackageManager().getLaunchIntentForPackage(getContext().getPackageName());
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
        // Nothing is left that could hear of a message.
        if (getActivity().isFinishing()) getContext().stopService(new Intent(getContext(), AwakeService.class));
        synchronized (PhonePlugin.class) {
            if (running == this) running = null;
        }
    }
}
