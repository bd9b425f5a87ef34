import com.component.impl.GameView;
import com.morvel.hero.game.Kestrin.Vandor;

import java.util.Arrays;

/** Plays the part of a phone's activity with its view: arguments are the folders of assets and of written files. */
public class GameViewTest {
    private static final int WIDTH = 320, HEIGHT = 480;

    /** Gives this thread a new, empty graphics context in place of the one before. */
    private static native void renewGraphics(int width, int height);

    private static native byte[] picture(int width, int height);

    public static void main(String[] folders) {
        System.loadLibrary("offscreen_view");
        Vandor.getInstance(); // loads the game
        GameView.setFolders(folders[0], folders[1]);
        renewGraphics(WIDTH, HEIGHT);
        GameView.start(WIDTH, HEIGHT);
        for (int i = 0; i < 5; i++) draw();
        check(different(picture(WIDTH, HEIGHT)) > 20, "the first scene shows a picture");

        long began = System.nanoTime();
        for (int i = 0; i < 30; i++) draw();
        // 15 ms for each but the first, when the one before that was slow.
        check(System.nanoTime() - began >= 29 * 15_000_000L, "a fast screen brings no more than 60 frames a second");

        GameView.touch(0, 0, 100, 100);
        GameView.touch(2, 0, 100, 100);
        GameView.press(1);
        GameView.type("a");
        draw();
        GameView.toBackground();
        GameView.toForeground();
        draw();

        byte[] before = picture(WIDTH, HEIGHT);
        renewGraphics(WIDTH, HEIGHT);
        GameView.start(WIDTH, HEIGHT);
        draw(); // no time has passed for the game
        check(Arrays.equals(picture(WIDTH, HEIGHT), before), "the same picture stands in the new graphics");
    }

    private static void draw() {
        check(GameView.drawFrame(), "the game goes on");
    }

    private static long different(byte[] picture) {
        return java.util.stream.IntStream.range(0, picture.length).map(i -> picture[i]).distinct().count();
    }

    private static void check(boolean holds, String what) {
        if (!holds) throw new AssertionError(what);
    }
}
