/*
 * Makes 36 coloured pieces once, in Created, and throws those same nodes out again at each
 * activation; it starts hidden, so switching its node on is what plays it.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>A handful of confetti, thrown from the middle whenever it is switched on.</summary>
internal sealed class Celebration : Component
{
    private const int Pieces = 36;
    private const float Seconds = 1.1f,
        Reach = 340;

    private static readonly Color[] Colors = [Theme.Gold, Theme.Progress, Theme.Attention, Theme.Go];

    public static Celebration Make() => Area().Fill().Named("Celebration").Hidden().Add<Celebration>();

    protected override void Created()
    {
        for (var i = 0; i < Pieces; i++)
            Node.Rect.Holding(Picture(18, 10, Colors[i % Colors.Length], 3).At(Anchor.Centre));
    }

    protected override void Activated()
    {
        for (var i = 0; i < Node.ChildCount; i++)
        {
            var piece = Node.Child(i);
            // Spreads the pieces evenly over the circle, 10 degrees apart: piece 0 goes to (0, 1),
            // piece 9 to (1, 0).
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Pieces);
            // The last throw left the piece out at its end point, so it must return to the middle
            // first.
            piece.Rect.Position = Vector2.Zero;
            piece.Rect.MoveTo(new Vector2(sin, cos) * Reach * (0.35f + (0.65f * Patches.Dice(i, 0, 13))), Seconds);
            piece.Rect.TurnTo(720 * (Patches.Dice(i, 1, 13) - 0.5f), Seconds);
            piece.Get<Image>()!.FadeTo(0, Seconds, from: 1).With(Ease.InSine);
        }
    }
}
