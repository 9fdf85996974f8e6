using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the bright pages about the staff have in common.</summary>
internal static class StaffPaper
{
    private static readonly Color Wall = Color.Hex("#B9D3D0"),
        WallFoot = Color.Hex("#E4E9DF");

    /// <summary>Head and shoulders, standing on the lower edge of a ground.</summary>
    public static Rectangle Portrait(float size, out Image picture, float corners = 0)
    {
        picture = Picture(size, size).Named("Portrait").At(Anchor.Bottom).But(static image => image.KeepsAspect = true);
        return Area(picture).On(Wall, corners, static ground => (ground.LowerColor, ground.CatchesTaps) = (WallFoot, false));
    }

    /// <summary>With a scroll bar that shows on paper.</summary>
    public static ScrollView List(Layout rows) =>
        Scrolling(rows.Padded(new(6, 6)))
            .But(static list => list.Node.FindDeep("Handle")!.Get<Image>()!.Color = Theme.Ink2.WithAlpha(0.5f));

    /// <summary>In place of a list: why it is empty, and the way out.</summary>
    public static Column EmptyState(string icon, Label text, Button action, Label? remark = null) =>
        Column(
                24,
                Row(0, Icon(icon, 88, Theme.Ink2.WithAlpha(0.55f))).Aligned(Anchor.Centre),
                text.Wrapping(3).Centred(),
                remark?.Wrapping(2).Centred(),
                Row(0, action).Aligned(Anchor.Centre)
            )
            .Width(620)
            .At(Anchor.Centre)
            .Named("Empty");

    public static Rectangle Page(ScrollView list, Column empty) => Area(list.Fill(new(18, 18, 18, 18)), empty).On(Theme.Page);
}
