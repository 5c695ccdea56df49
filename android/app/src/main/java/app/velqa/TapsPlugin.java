package app.velqa;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Tells the app which notification was tapped. A tap that starts the app waits until somebody listens. */
@CapacitorPlugin(name = "Taps")
public class TapsPlugin extends Plugin {

    private static TapsPlugin running;
    private static JSObject waiting;

    static synchronized void tell(JSObject tap) {
        if (running == null) waiting = tap;
        else running.notifyListeners("tap", tap, true);
    }

    @Override
    public void load() {
        synchronized (TapsPlugin.class) {
            running = this;
            if (waiting != null) tell(waiting);
            waiting = null;
        }
    }

    @Override
    protected void handleOnDestroy() {
        synchronized (TapsPlugin.class) {
            if (running == this) running = null;
        }
    }
}
