package com.tindle.sdk.ndk;

public class WakeUpRet {
    public int flag;
    public int platform;
    public String openId;
    public String mediaTag;
    public String fromOpenId;
}
