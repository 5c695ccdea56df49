package app.velqa;

import android.app.Application;
import com.capacitor.jpush.JLogger;

public class VelqaApp extends Application {

    @Override
    public void onCreate() {
        super.onCreate();
        // It would write down what notifications say, also when one has started the app without its window.
        JLogger.setLoggerEnable(false);
    }
}
