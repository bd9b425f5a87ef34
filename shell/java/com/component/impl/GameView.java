package com.component.impl;

/** What the view that shows the game calls. Unless told otherwise, on its drawing thread. */
public class GameView {
    /** Where the assets lie, and where the game may write. Called first. */
    public static native void setFolders(String assets, String writable);

    /** Called when the surface is there, and again whenever its graphics context was lost. */
    public static native void start(int width, int height);

    /** Called for each picture of the screen; waits when that has more than 60 a second. False when the game has ended. */
    public static native boolean drawFrame();

    public static native void toBackground();
    public static native void toForeground();

    /** From any thread, in pixels from the upper left. Phases: 0 down, 1 move, 2 up, 3 cancelled. */
    public static native void touch(int phase, int finger, float x, float y);

    /** From any thread. Keys: 0 back, 1 menu. */
    public static native void press(int key);

    /** From any thread: text of the keyboard, "\b" to delete or "\n" to end the input. */
    public static native void type(String text);

    /** The game asks for the keyboard. Kinds: 0 plain, 1 e-mail, 2 number. Here there is none. */
    public static void showKeyboard(boolean show, int kind) {}
}
