package app.velqa;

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
