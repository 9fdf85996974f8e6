/*
 * Paints the picture behind the first screens out of plain shapes: a sky, a band of glow, three
 * rigs, a band of ground and the game's title. AddTo puts these into one area with the parts its
 * caller brings, and hangs that area under a new canvas.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>An oil field in the evening, behind everything that is shown before the world is there.</summary>
internal static class TitleScreen
{
    private static readonly Color Night = Color.Hex("#101A30"),
        Dusk = Color.Hex("#6B4A66"),
        Glow = Color.Hex("#F0A35E"),
        Ground = Color.Hex("#15121C");

    private const float GroundHeight = 150,
        GlowHeight = 460,
        IconMargin = 0.09f;

    public static void AddTo(Scene scene, params ReadOnlySpan<Component?> parts)
    {
        var title = Text("QUARNBY", 132, weight: FontWeight.Bold)
            .But(static t => (t.Align, t.Shadow) = (TextAlign.Centre, Theme.TextShadow))
            .Size(1400, 180)
            .At(Anchor.Top, 0, 250);
        // The sky ends 150 + 460 = 610 above the bottom, where the glow begins, and its lower
        // colour is the glow's upper one, so the two blend without an edge.
        var sky = Picture(0, 0, Night).But(static s => s.LowerColor = Dusk).Named("Sky").Fill(new(0, 0, 0, GroundHeight + GlowHeight));
        var screen = Area(
                sky,
                Band("Glow", GroundHeight, GlowHeight, Dusk, Glow),
                Rig(-620, 210),
                Rig(-370, 120),
                Rig(560, 260),
                Band("Ground", 0, GroundHeight, Ground, Ground),
                title
            )
            .Fill()
            .Holding(parts);
        var canvas = scene.Add("Canvas").Add<Canvas>();
        canvas.Add<UIAutoClickSound>();
        screen.Node.SetParent(canvas.Node, keepPlace: false);
    }

    /// <summary>
    /// The band is as wide as its parent and measured from the bottom, with its lower edge at from.
    /// </summary>
    private static Image Band(string name, float from, float height, Color upper, Color lower)
    {
        var band = Picture(0, height, upper).Named(name).But(b => b.LowerColor = lower);
        var rect = band.Rect;
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = new(1, 0);
        rect.Pivot = new(0.5f, 0);
        rect.Position = new(0, from);
        rect.ExtraSize = new(0, height);
        return band;
    }

    /// <summary>
    /// Lowered by 0.09 of its size, so that the icon's margin leaves no gap above the ground: a rig
    /// of 210 stands at 150 - 18.9 = 131.1.
    /// </summary>
    private static Image Rig(float x, float size) =>
        Icon("rig", size, Ground).Named("Rig").At(Anchor.Bottom, x, GroundHeight - (size * IconMargin));
}
