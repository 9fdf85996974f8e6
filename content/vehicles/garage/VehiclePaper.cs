/*
 * Makes pieces of interface from the helpers in Elements: a masked paper area, a photo on a shaded
 * ground, a button and a frame for the chosen card. It keeps no elements itself; what a caller
 * fills in later, the picture or the label, is handed back through an out parameter.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the bright pages of dealership and garage have in common.</summary>
internal static class VehiclePaper
{
    private static readonly Color Sky = Color.Hex("#C3D4DF"),
        Sand = Color.Hex("#ECE5D6");

    public static Rectangle Paper(params ReadOnlySpan<Component?> children) =>
        Area(children).OnPaper().With(static (Mask mask) => mask.ShowsImage = true);

    /// <summary>A vehicle before a bright sky.</summary>
    public static Rectangle Photo(out Image picture)
    {
        // The picture keeps its proportions within the margins, so the ground can show beside it.
        picture = Picture(0, 0).Named("Vehicle").Fill(new(18, 10, 18, 10)).But(static image => image.KeepsAspect = true);
        return Area(picture).On(Sky, 0, static ground => (ground.LowerColor, ground.CatchesTaps) = (Sand, false));
    }

    /// <summary>
    /// The label starts empty, so the caller must write to it through text. A null icon puts null
    /// in the icon's place in the row.
    /// </summary>
    public static Button PaperButton(string name, string? icon, out Label text, ButtonStyle style, float height = 64) =>
        Pressable(
                Row(10, icon is null ? null : Icon(icon, 26, Theme.Ink), Text("", 20, Theme.Ink, FontWeight.SemiBold).Out(out text))
                    .Padded(new(20, 0))
                    .Aligned(Anchor.Centre)
                    .Height(height),
                style
            )
            .Named(name);

    /// <summary>Around the card that is chosen.</summary>
    public static Image SelectedFrame() =>
        Picture(0, 0, Color.Clear, Theme.Corners.Card)
            .Fill()
            .Named("Selected")
            .But(static f => (f.FrameWidth, f.FrameColor) = (4, Theme.Gold))
            .Hidden();
}
