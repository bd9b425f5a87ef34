package com.component.impl;

import desktop.Surroundings;

public class Clipboard {
    public static void setClipboard(String text) {
        Surroundings.setClipboard(text);
    }

    public static String getClipboard() {
        return Surroundings.clipboard();
    }
}
