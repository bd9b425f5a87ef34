package com.morvel.pay.android.ndk;

public class PurchaseRet {
    public int flag;
    public int transactionStatus;
    public int resultCode;
    public String name;
    public String icon;
    public int appPoints;
    public String buyerId;
    public String transactionId;
    public int errorCode;
    public String exceptionMessage;
}
