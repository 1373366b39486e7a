package app.orvane.field;

import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle state) {
        // Before the bridge is made.
        registerPlugin(QorScannerModule.class);
        super.onCreate(state);
    }
}
