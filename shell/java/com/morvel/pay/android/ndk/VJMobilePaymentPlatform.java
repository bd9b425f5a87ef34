package com.morvel.pay.android.ndk;

import desktop.Surroundings;
import java.util.LinkedHashMap;
import java.util.Map;

/** Takes no money: every purchase succeeds. */
public class VJMobilePaymentPlatform {
    private static final Map<String, String> extras = new LinkedHashMap<>();
    private static int purchases = 0;

    public static void initArgs() {
        extras.clear();
    }

    public static void addToMap(String key, String value) {
        extras.put(key, value);
    }

    public static void processPayment(String openId, String token, String locale, String currency, int application) {
        Surroundings.log("pays for " + openId + " " + locale + " " + currency + " " + application + " " + extras);
        PurchaseRet result = new PurchaseRet();
        result.name = currency;
        result.appPoints = 60;
        result.buyerId = openId;
        result.transactionId = "desktop-" + ++purchases;
        Surroundings.later(() -> VJPayPlatformSupport.OnPurchaseNotify(result));
    }

    public static void setEnvironment(int environment) {
        Surroundings.log("payment environment " + environment);
    }
}
