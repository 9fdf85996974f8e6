namespace Quarnby;

/// <summary>Builds plain panels in code. Their owners find the parts again by the names that are set here.</summary>
public static class PartyUiBuild
{
    public static readonly Color DimColor = Theme.Dim;
    public static readonly Color PanelColor = new(0.07f, 0.09f, 0.13f, 0.97f);
    public static readonly Color HeaderColor = Theme.Header;
    public static readonly Color HudRowColor = Color.Black.WithAlpha(0.55f);
    public static readonly Color CardColor = Theme.Card;
    public static readonly Color TextMain = Theme.Text;
    public static readonly Color TextSub = Theme.Text2;
    public static readonly Color ButtonNeutral = Theme.Neutral;
    public static readonly Color ButtonDanger = new(0.62f, 0.2f, 0.2f, 0.95f);
    public static readonly Color ButtonAccent = new(0.16f, 0.5f, 0.46f, 0.95f);
    public static readonly Color Gold = new(0.95f, 0.76f, 0.24f, 1);
    public static readonly Color Speaking = new(0.3f, 0.87f, 0.42f, 1);
    public static readonly Color MicIdle = new(1, 1, 1, 0.28f);
    public static readonly Color BarTrack = Theme.BarTrack;

    public static readonly Color[] MemberPalette =
    [
        new(0.184f, 0.725f, 0.639f),
        new(0.498f, 0.863f, 0.804f),
        new(0.114f, 0.561f, 0.502f),
        new(0.788f, 0.953f, 0.925f),
    ];

    /// <summary>From here on distances are shown in kilometres.</summary>
    private const float KilometresFrom = 995;

    /// <summary>The game's font, as on the name plates.</summary>
    public static Font Font => MultiplayerConnector.Instance?.nameplateFont ?? Fonts.Default;

    private static Canvas? ToastCanvas => HudHintToastUI.Instance?.Node.GetInParents<Canvas>()?.Root;

    /// <summary>Without a parent it stands at the top of the scene.</summary>
    public static Rectangle CreateRect(string name, Node? parent)
    {
        if (parent is null)
            return new Node(name, Scenes.Active).Rect;
        var node = new Node(name, parent) { Layer = parent.Layer };
        return node.Rect;
    }

    public static Image CreateImage(string name, Node? parent, Color color, bool raycast, Sprite? sprite = null) =>
        CreateRect(name, parent).Node.Add<Image>(image => (image.Color, image.CatchesTaps, image.Sprite) = (color, raycast, sprite));

    /// <summary>Wrapping, a long text goes on below its rectangle; otherwise it ends in an ellipsis.</summary>
    public static Label CreateText(string name, Node? parent, float size, Color color, Anchor align, Font? font, bool wrap = false) =>
        CreateRect(name, parent)
            .Node.Add<Label>(text =>
            {
                if (font is not null)
                    text.Font = font;
                text.FontSize = size;
                text.Color = color;
                text.Wraps = wrap;
                text.Overflows = wrap;
                (text.Align, text.HeightAlign) = ((TextAlign)((int)align % 3), (TextHeightAlign)((int)align / 3));
            });

    public static Button CreateButton(
        string name,
        Node? parent,
        Color bg,
        string label,
        float fontSize,
        Font? font,
        out Image bgImage,
        out Label labelText
    )
    {
        var ground = bgImage = CreateImage(name, parent, bg, raycast: true);
        labelText = CreateText("Label", ground.Node, fontSize, TextMain, Anchor.Centre, font);
        labelText.Text = label;
        Stretch(labelText.Rect);
        return ground.Node.Add<Button>(button => button.Target = ground);
    }

    /// <summary>A round frame around a portrait that is set later.</summary>
    public static Image CreateAvatar(string name, Node? parent, float size, Color frameColor, out Image portrait)
    {
        var frame = CreateImage(name, parent, frameColor, raycast: false, PartyUiSprites.Circle);
        frame.Rect.ExtraSize = new(size);
        var mask = CreateImage("Mask", frame.Node, Color.White, raycast: false, PartyUiSprites.Circle);
        Stretch(mask.Rect, 3, 3, -3, -3);
        mask.Node.Add<Mask>();
        portrait = CreateImage("Portrait", mask.Node, Color.White, raycast: false);
        portrait.KeepsAspect = true;
        Stretch(portrait.Rect);
        return frame;
    }

    /// <summary>An empty progress bar; see <see cref="SetBarFill"/>.</summary>
    public static Image CreateBar(string name, Node? parent, float height, Color fillColor, out Image fill)
    {
        var track = CreateImage(name, parent, BarTrack, raycast: false);
        track.Rect.ExtraSize = new(0, height);
        fill = CreateImage("Fill", track.Node, fillColor, raycast: false);
        SetBarFill(fill, 0);
        return track;
    }

    public static void SetBarFill(Image? fill, float fraction)
    {
        if (fill.Live is not { } bar)
            return;
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax) = (Vector2.Zero, new(Maths.Clamp01(fraction), 1));
        bar.Rect.SetOffsets(Vector2.Zero, Vector2.Zero);
    }

    public static void Stretch(Rectangle rect) => Stretch(rect, 0, 0, 0, 0);

    /// <summary>Offsets of the lower left and upper right corners: room at the sides is positive, positive, negative, negative.</summary>
    public static void Stretch(Rectangle rect, float left, float bottom, float right, float top)
    {
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        rect.SetOffsets(new(left, bottom), new(right, top));
    }

    public static void TopStrip(Rectangle rect, float height, float yOffset = 0) => Strip(rect, edge: 1, height, yOffset);

    public static void BottomStrip(Rectangle rect, float height, float yOffset = 0) => Strip(rect, edge: 0, height, yOffset);

    public static Column MakeVerticalList(Rectangle rect, float spacing, int padding) =>
        rect.Node.Add<Column>(list =>
        {
            list.Spacing = spacing;
            list.Padding = padding;
            list.ExpandsWidth = true;
            list.Align = Anchor.Top;
        });

    public static void SetLayerRecursive(Node? go, int layer)
    {
        if (go.Live is not { } node)
            return;
        node.Layer = layer;
        foreach (var child in node.Children)
            SetLayerRecursive(child, layer);
    }

    public static Color MemberColor(int index) => MemberPalette[Math.Max(0, index) % MemberPalette.Length];

    /// <summary>In steps of five metres, and farther away in tenths of a kilometre.</summary>
    public static string FormatDistance(float meters) =>
        meters < KilometresFrom
            ? Loc.GetOr("party_hud_distance_m", "{0} м", Maths.Round(meters / 5) * 5)
            : Loc.GetOr("party_hud_distance_km", "{0} км", (meters / 1000).ToString("0.0"));

    /// <summary>The root canvas of the HUD, which lies below the windows; none outside the game.</summary>
    public static Canvas? ResolveHudCanvas() => MultiplayerHudCounterUI.HudCanvas ?? ToastCanvas;

    /// <summary>For what is built in code and must cover HUD and windows; none outside the game.</summary>
    public static Canvas? ResolveFrontCanvas() => ToastCanvas ?? MultiplayerHudCounterUI.HudCanvas;

    private static void Strip(Rectangle rect, float edge, float height, float yOffset)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0, edge), new(1, edge), new(0.5f, edge));
        (rect.Position, rect.ExtraSize) = (new(0, yOffset), new(0, height));
    }
}
