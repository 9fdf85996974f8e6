namespace Quarnby;

/// <summary>The colours of VIP, and the parts of those of its screens that are built in code.</summary>
public static class VipUiKit
{
    public static readonly Color Ink = new(0.12f, 0.15f, 0.2f, 1);
    public static readonly Color InkSub = new(0.36f, 0.37f, 0.39f, 1);
    public static readonly Color StampGreen = new(0.3f, 0.55f, 0.22f, 0.96f);
    public static readonly Color StampOrange = new(0.8f, 0.45f, 0.1f, 0.96f);
    public static readonly Color Gold = new(1, 0.79f, 0.31f, 1);
    public static readonly Color GoldDeep = new(0.85f, 0.58f, 0.1f, 1);
    public static readonly Color VipDark = new(0.11f, 0.12f, 0.15f, 1);
    public static readonly Color OnDark = new(1, 1, 1, 1);
    public static readonly Color OnDarkSub = new(1, 1, 1, 0.72f);

    private const int RayCount = 12,
        RayPixels = 256;

    private static Sprite? s_rays;

    public enum Tone
    {
        Neutral = 0,
        Gold = 1,
    }

    public sealed class Style
    {
        public Font headFont = PartyUiBuild.Font;
        public Font bodyFont = PartyUiBuild.Font;
        public Sprite? rays = Rays;
        public Sprite? crown = Icons.Get("crown");
        public Sprite? circle = PartyUiSprites.Circle;
    }

    /// <summary>White beams from the middle, which fade outward.</summary>
    public static Sprite Rays => s_rays.Live ?? (s_rays = PartyUiSprites.Draw("VipRays", RayPixels, RayCoverage));

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_rays = null;

    /// <summary>With the font of the texts below the source.</summary>
    public static Style ResolveFrom(Node? source) =>
        source?.GetInChildren<Label>(evenInactive: true)?.Font is { } font ? new() { headFont = font, bodyFont = font } : new();

    public static Rectangle Rect(string name, Node? parent) => PartyUiBuild.CreateRect(name, parent);

    public static Image Img(string name, Node? parent, Color color, bool raycast = false, Sprite? sprite = null) =>
        PartyUiBuild.CreateImage(name, parent, color, raycast, sprite);

    public static Image Panel(string name, Node? parent, Style style, Color color, bool raycast = false) =>
        Img(name, parent, color, raycast).But(static panel => panel.Corners = Theme.Corners.Card);

    public static Label Head(string name, Node? parent, Style style, float size, Color color, Anchor align, string sample) =>
        PartyUiBuild.CreateText(name, parent, size, color, align, style.headFont).Bold().But(text => text.Text = sample);

    public static Label Body(
        string name,
        Node? parent,
        Style style,
        float size,
        Color color,
        Anchor align,
        string sample,
        bool wrap = false,
        bool bold = false
    ) =>
        PartyUiBuild
            .CreateText(name, parent, size, color, align, style.bodyFont)
            .But(text =>
            {
                text.Text = sample;
                text.Wraps = wrap;
                text.Weight = bold ? FontWeight.Bold : FontWeight.Medium;
            });

    public static Button Btn(
        string name,
        Node? parent,
        Style style,
        Tone tone,
        string label,
        float size,
        out Label text,
        bool bodyFont = false
    )
    {
        var (ground, ink) = tone == Tone.Gold ? (Gold, Ink) : (Theme.Neutral, OnDark);
        var font = bodyFont ? style.bodyFont : style.headFont;
        var button = PartyUiBuild.CreateButton(name, parent, ground, label, size, font, out var image, out text);
        image.Corners = Theme.Corners.Button;
        (text.Color, text.Weight, text.MinFontSize) = (ink, FontWeight.Bold, size / 2);
        return button;
    }

    public static Image Pill(
        string name,
        Node? parent,
        Style style,
        Color color,
        string sample,
        float size,
        Color labelColor,
        out Label label
    )
    {
        var pill = Img(name, parent, color).But(static image => image.Corners = Theme.Corners.Round);
        label = Head("Label", pill.Node, style, size, labelColor, Anchor.Centre, sample).Fill(new(12, 0));
        Auto(label, size / 2, size);
        return pill;
    }

    /// <summary>Without a sprite, a circle in the fallback colour.</summary>
    public static Image Icon(string name, Node? parent, Style style, Sprite? sprite, Color tint, Color fallback) =>
        Img(name, parent, sprite is null ? fallback : tint, false, sprite ?? style.circle).But(static icon => icon.KeepsAspect = true);

    public static void Place(Rectangle rect, Vector2 anchor, Vector2 pivot, Vector2 position, Vector2 size)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (anchor, anchor, pivot);
        (rect.Position, rect.ExtraSize) = (position, size);
    }

    /// <param name="y">Negative leads down.</param>
    public static void TopLeft(Component element, float x, float y, float width, float height) =>
        Place(element.Node.Rect, Vector2.UnitY, Vector2.UnitY, new(x, y), new(width, height));

    /// <summary>Its size in a row or column; −1 leaves that one free.</summary>
    public static void Fixed(Component element, float width, float height)
    {
        var item = element.Node.GetOrAdd<LayoutItem>();
        (item.Width, item.Height) = (width < 0 ? null : width, height < 0 ? null : height);
    }

    public static Column Column(Component element, float spacing) =>
        PartyUiBuild.MakeVerticalList(element.Node.Rect, spacing, 0).Aligned(Anchor.TopLeft);

    public static void Auto(Label text, float least, float most) => (text.MinFontSize, text.FontSize) = (least, most);

    private static float RayCoverage(int x, int y, int n)
    {
        var fromMiddle = (new Vector2(x + 0.5f, y + 0.5f) / (n / 2f)) - Vector2.One;
        var beam = Maths.Clamp01(0.5f + (MathF.Cos(MathF.Atan2(fromMiddle.Y, fromMiddle.X) * RayCount) * 2.5f));
        return beam * Maths.Clamp01(1.5f * (1 - fromMiddle.Length()));
    }
}
