package app.velqa;

import android.os.Bundle;
import com.capacitor.jpush.JLogger;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        // It would write down what notifications say.
        JLogger.setLoggerEnable(false);
        registerPlugin(PhonePlugin.class);
        super.onCreate(savedInstanceState);
    }
}
