namespace Quarnby;

/// <summary>The gold that marks a VIP's name. Every view asks <see cref="Visible"/> first.</summary>
public static class VipBadge
{
    public const string Label = "VIP",
        GoldHex = "FFC83D",
        GoldTextHex = "FFE6A8",
        RichPrefix = $"<b><color=#{GoldHex}>{Label}</color></b> ";

    public static readonly Color Gold = Color.Hex($"#{GoldHex}"),
        Ink = Color.Hex("#3B2700");

    /// <summary>Shares of the plaque's height.</summary>
    private const float PlaqueAspect = 2.1f,
        LabelScale = 0.66f;

    /// <summary>Shares of the name's font size.</summary>
    private const float NamePlaqueScale = 0.82f,
        NameGapScale = 0.25f;

    public static bool Visible => LiveOps.IsOn("vip_badge_on", fallback: true);

    public static Rectangle CreatePlaque(Node? parent, Font? font, float height, Sprite? sprite = null)
    {
        height = Math.Max(4, height);
        var plaque = (parent is null ? new Node("VipBadge") : new Node("VipBadge", parent)).Rect.Size(PlaqueAspect * height, height);
        plaque.Add<Image>(ground =>
        {
            (ground.Color, ground.Sprite) = (Gold, sprite);
            (ground.Corners, ground.CatchesTaps) = (Theme.Corners.Round, false);
        });
        new Node("Label", plaque.Node)
            .Rect.Fill()
            .Add<Label>(word =>
            {
                (word.Text, word.Color) = (Label, Ink);
                (word.Font, word.FontSize, word.Weight) = (font ?? Fonts.Default, LabelScale * height, FontWeight.Bold);
                (word.Align, word.Overflows, word.UsesTags) = (TextAlign.Centre, true, false);
            });
        return plaque;
    }

    /// <summary>Hidden, at the left end of the name. <see cref="ApplyNameIndent"/> makes room for it.</summary>
    public static Rectangle? CreateNamePlaque(Label? nameText, Sprite? sprite = null) =>
        nameText is null
            ? null
            : CreatePlaque(nameText.Node, nameText.Font, NamePlaqueScale * nameText.FontSize, sprite)
                .At(Anchor.Left, nameText.LeftMargin)
                .Hidden();

    public static void ApplyNameIndent(Label? nameText, Rectangle? plaque, float baseLeft, bool show)
    {
        if (nameText is null)
            return;
        var isBeforeName = show && plaque is { AnchorMin.X: 0, AnchorMax.X: 0 } && plaque.Node.Parent == nameText.Node;
        nameText.LeftMargin = isBeforeName ? Math.Max(baseLeft, plaque!.OffsetMax.X + (NameGapScale * nameText.FontSize)) : baseLeft;
    }

    /// <summary>Hidden. It follows the size and the corners of what it surrounds.</summary>
    /// <param name="sprite">The picture of a frame, in place of a plain line.</param>
    public static Rectangle? CreateFrame(Rectangle? around, float outset, float thickness, Sprite? sprite = null)
    {
        if (around is null)
            return null;
        var frame = new Node("VipFrame", around.Node).Rect.Fill(-outset).Hidden();
        frame.Add<Image>(line =>
        {
            line.Sprite = sprite;
            line.Color = sprite is null ? Gold.WithAlpha(0) : Gold;
            line.CatchesTaps = false;
            line.BorderWidth = sprite is null ? Math.Max(0.5f, thickness) : 0;
            line.BorderColor = Gold;
            line.Corners = around.Get<Image>() is { Corners: > 0 and var corners } ? corners + outset : 0;
        });
        return frame;
    }
}
