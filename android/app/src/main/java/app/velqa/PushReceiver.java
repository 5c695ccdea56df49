package app.velqa;

import android.content.Context;
import android.content.Intent;
import cn.jpush.android.api.JPushMessage;
import cn.jpush.android.api.NotificationMessage;
import com.capacitor.jpush.PushMessageReceiver;
import com.getcapacitor.JSObject;

public class PushReceiver extends PushMessageReceiver {

    @Override
    public void onNotifyMessageOpened(Context context, NotificationMessage message) {
        PhonePlugin.tell(new JSObject().put("extras", message.notificationExtras));
        Intent app = context.getPackageManager().getLaunchIntentForPackage(context.getPackageName());
        if (app == null) return;
        app.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK | Intent.FLAG_ACTIVITY_SINGLE_TOP);
        context.startActivity(app);
    }

    @Override
    public void onAliasOperatorResult(Context context, JPushMessage answer) {
        if (answer.getErrorCode() != 0) PhonePlugin.tellAliasFailed();
    }
}
