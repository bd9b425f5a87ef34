package com.morvel.pay.android.ndk;

import desktop.Surroundings;
import java.util.LinkedHashMap;
import java.util.Map;

/**
 * Takes no money. The local server shows what there is, and the ways in which a purchase can go; without one, every
 * purchase succeeds.
 */
public class VJMobilePaymentPlatform {
    private static final int PAID = 6004, NOT_PAID = 6006;
    private static final int REFUSED = 7001, CANCELLED = 7003;
    private static final String SHOP = "http://herocards.example/pay";

    private static final Map<String, String> extras = new LinkedHashMap<>();
    private static String buyer = "";

    public static void initArgs() {
        extras.clear();
    }

    public static void addToMap(String key, String value) {
        extras.put(key, value);
    }

    public static void processPayment(String openId, String token, String locale, String currency, int application) {
        Surroundings.log("pays for " + openId + " " + locale + " " + currency + " " + application + " " + extras);
        buyer = openId;
        if (!Surroundings.hasOperator()) {
            tell(PAID, 0, 60, "none");
            return;
        }
        Surroundings.openPage();
        Surroundings.fillPage();
        Surroundings.loadPage(SHOP);
    }

    /** A link of the shop: its product, the diamonds, and how the purchase goes. */
    public static boolean takes(String address) {
        if (!address.startsWith(SHOP + "/")) return false;
        Surroundings.closePage();
        String[] choice = address.substring(SHOP.length() + 1).split("/");
        String way = choice[2];
        if (way.equals("cancelled") || way.equals("refused")) {
            tell(NOT_PAID, way.equals("refused") ? REFUSED : CANCELLED, 0, "");
            return true;
        }
        String transaction = Long.toString(System.nanoTime(), 36);
        int times = way.equals("twice") ? 2 : 1;
        for (int i = 0; i < times; i++) {
            Surroundings.tellOperator("paid " + extras.get("serverId") + " " + buyer + " " + choice[0] + " " + transaction
                    + (way.equals("late") ? " 60" : ""));
            tell(PAID, 0, Integer.parseInt(choice[1]), transaction);
        }
        return true;
    }

    private static void tell(int status, int flag, int diamonds, String transaction) {
        PurchaseRet result = new PurchaseRet();
        result.transactionStatus = status;
        result.flag = flag;
        result.name = "Diamonds";
        result.appPoints = diamonds;
        result.buyerId = buyer;
        result.transactionId = transaction;
        Surroundings.later(() -> VJPayPlatformSupport.OnPurchaseNotify(result));
    }

    public static void setEnvironment(int environment) {
        Surroundings.log("payment environment " + environment);
    }
}
