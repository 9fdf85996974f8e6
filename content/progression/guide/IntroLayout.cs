/*
 * Builds the card that opens a new game and sets the mentor's portrait on it. Card puts
 * GameIntroFTUE on an outer node and hands it the hidden panel and both buttons. IntroLayout sits
 * on the panel itself, so its Activated gets the portrait when the panel is shown, and not while
 * it is being built.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The card of a new game, low at the right over the live view. Escape does nothing to it.</summary>
internal sealed class IntroLayout : Component
{
    public Image portrait = null!;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Card()
    {
        var intro = new Node("GameIntro").Add<GameIntroFTUE>();
        var start = Button(ButtonStyle.Accent, "ftue_intro_start", "play").Named("IntroStart").PressedBy(Key.Enter, Key.GamepadSouth);
        var skip = Button(ButtonStyle.Neutral, "ftue_intro_skip").Named("IntroSkip").PressedBy(Key.Backspace, Key.GamepadNorth);
        // Of the card's 860, 620 are left after 36 of padding on each side, the face's 144 and the
        // gap of 24; the words take 616.
        var words = Column(8, Mentor.Name(22), Words(GameIntroFTUE.IntroLineId, 26).Wrapping(5).Width(616));
        var card = Column(
                24,
                Text("Quarnby", 64, weight: FontWeight.Bold),
                Row(24, Mentor.Face(144, out var portrait), words),
                Row(16, start.Grow(), skip)
            )
            .Padded(new(36, 24, 36, 36))
            .Width(860)
            .At(Anchor.BottomRight, 56, 48)
            .OnWindow()
            .Softly();
        var panel = Area(card)
            .Named("IntroPanel")
            .Fill()
            .Hidden()
            .With(static (Modal modal) => modal.KeepsArrows = true)
            .With((IntroLayout layout) => layout.portrait = portrait);
        (intro.introPanel, intro.startButton, intro.skipAllButton) = (panel.Node, start, skip);
        return intro.Node.Rect.Fill().Holding(panel);
    }

    protected override void Activated() => portrait.Sprite = Mentor.Portrait();
}
