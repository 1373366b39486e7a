package app.orvane.field;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.os.Build;
import android.os.Bundle;
import androidx.core.content.ContextCompat;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.HashSet;
import java.util.Set;

/** The scanner engine of industrial handhelds, which speaks in broadcasts. */
@CapacitorPlugin(name = "QorScannerModule")
public class QorScannerModule extends Plugin {

    private static final String RESULT = "nlscan.action.SCANNER_RESULT";
    private static final String TRIGGER = "nlscan.action.SCANNER_TRIG";

    private final Set<String> received = new HashSet<>();

    private final BroadcastReceiver receiver = new BroadcastReceiver() {
        @Override
        public void onReceive(Context context, Intent intent) {
            JSObject texts = new JSObject();
            Bundle extras = intent.getExtras();
            if (extras != null) {
                for (String key : extras.keySet()) texts.put(key, extras.getString(key));
            }
            notifyListeners("broadcast", new JSObject().put("action", intent.getAction()).put("extras", texts));
        }
    };

    /** Android cannot tell who would hear a broadcast, so the build names the makers whose devices have an engine. */
    @PluginMethod
    public void getMScannerInterface(PluginCall call) {
        JSObject engine = new JSObject();
        for (String maker : getConfig().getArray("makers", new String[0])) {
            if (maker.trim().equalsIgnoreCase(Build.MANUFACTURER)) engine.put("broadcastAction", RESULT);
        }
        call.resolve(engine);
    }

    @PluginMethod
    public void startScan(PluginCall call) {
        getContext().sendBroadcast(new Intent(TRIGGER));
        call.resolve();
    }

    @PluginMethod
    public void sendBroadcast(PluginCall call) {
        getContext().sendBroadcast(new Intent(call.getString("action")));
        call.resolve();
    }

    /** From now on broadcasts with this action come as events. The engine is another app, so the receiver is exported. */
    @PluginMethod
    public void receive(PluginCall call) {
        String action = call.getString("action");
        if (received.add(action)) {
            ContextCompat.registerReceiver(getContext(), receiver, new IntentFilter(action), ContextCompat.RECEIVER_EXPORTED);
        }
        call.resolve();
    }

    @Override
    protected void handleOnDestroy() {
        if (!received.isEmpty()) getContext().unregisterReceiver(receiver);
        received.clear();
    }
}
