namespace Quarnby.Content;

/// <summary>
/// The parts that layouts are made of, in the game's look. Layouts write <c>using static Quarnby.Content.Elements;</c> and
/// place the parts with the calls of <see cref="Placing"/>. What comes out is a template: put it below a canvas with
/// <see cref="Node.SetParent"/> or make copies of it.
/// </summary>
public static partial class Elements
{
    /// <summary>Running text 20, captions 16, numbers and buttons 24. It shrinks to 16 before it ends in an ellipsis. Large numbers get gaps.</summary>
    public static Label Text(string text, float size = 20, Color? color = null, FontWeight weight = FontWeight.Medium) =>
        New<Label>(
                "Text",
                label =>
                {
                    label.Text = text;
                    label.FontSize = size;
                    label.Weight = weight;
                    label.Color = color ?? Theme.Text;
                    (label.MinFontSize, label.GroupsDigits) = (Math.Min(size, 16), true);
                }
            )
            .Fitting();

    /// <summary>A text from the language tables, which follows the player's language.</summary>
    public static Label Words(string key, float size = 20, Color? color = null, FontWeight weight = FontWeight.Medium)
    {
        var label = Text(key, size, color, weight);
        LocalizedText.Attach(label, key);
        return label;
    }

    /// <summary>A value: bold.</summary>
    public static Label Amount(string text = "0", float size = 24, Color? color = null) => Text(text, size, color, FontWeight.Bold);

    public static Image Icon(string name, float size = 24, Color? color = null) =>
        New<Image>(
                "Icon",
                image =>
                {
                    image.Sprite = Icons.Get(name);
                    image.Color = color ?? Color.White;
                    image.KeepsAspect = true;
                    image.CatchesTaps = false;
                }
            )
            .Size(size, size);

    /// <summary>A picture that is set later, or a plain shape.</summary>
    public static Image Picture(float width, float height, Color? color = null, float corners = 0) =>
        New<Image>("Picture", image => (image.Color, image.Corners, image.CatchesTaps) = (color ?? Color.White, corners, false))
            .Size(width, height);

    /// <summary>Beside each other, centred in height.</summary>
    public static Row Row(float gap, params ReadOnlySpan<Component?> children) =>
        New<Row>("Row", row => (row.Spacing, row.Align) = (gap, Anchor.Left)).Fitting().Holding(children);

    /// <summary>Below each other, each as wide as the column.</summary>
    public static Column Column(float gap, params ReadOnlySpan<Component?> children) =>
        New<Column>("Column", column => (column.Spacing, column.ExpandsWidth) = (gap, true)).Fitting().Holding(children);

    public static Grid Grid(int columns, float cellWidth, float cellHeight, float gap, params ReadOnlySpan<Component?> children) =>
        New<Grid>("Grid", grid => (grid.Columns, grid.CellSize, grid.Spacing) = (columns, new(cellWidth, cellHeight), new(gap)))
            .Fitting()
            .Holding(children);

    /// <summary>An area whose children are placed by hand.</summary>
    public static Rectangle Area(params ReadOnlySpan<Component?> children) => new Node("Area").Rect.Holding(children);

    /// <summary>Pushes what follows to the far end of a row or column.</summary>
    public static Rectangle Space() =>
        new Node("Space")
            .Rect.Size(0, 0)
            .But(static s => (s.Node.GetOrAdd<LayoutItem>().Width, s.Node.GetOrAdd<LayoutItem>().Height) = (null, null))
            .Grow();

    /// <summary>A ground behind the element: it catches taps, so that they don't reach the world.</summary>
    public static T On<T>(this T element, Color color, float corners = 0, Action<Image>? more = null)
        where T : Component
    {
        element.Node.Add<Image>(ground =>
        {
            (ground.Color, ground.Corners) = (color, corners);
            more?.Invoke(ground);
        });
        return element;
    }

    /// <summary>The dark glass of everything that lies over the world.</summary>
    public static T OnGlass<T>(this T element, float corners = Theme.Corners.Button, Color? color = null)
        where T : Component =>
        element.On(color ?? Theme.HudRow, corners, static ground => (ground.BorderWidth, ground.BorderColor) = (1, Theme.FineLine));

    /// <summary>A group inside a dark window.</summary>
    public static T OnCard<T>(this T element)
        where T : Component => element.On(Theme.Card, Theme.Corners.Card);

    /// <summary>A group on a bright page.</summary>
    public static T OnPaper<T>(this T element)
        where T : Component => element.On(Theme.PaperCard, Theme.Corners.Card, static ground => ground.Shadow = Theme.PaperShadow);

    private static T New<T>(string name, Action<T> configure)
        where T : Component, new()
    {
        var node = new Node(name);
        _ = node.Rect;
        return node.Add(configure);
    }

    /// <summary>As large as its content, unless the layout says otherwise.</summary>
    private static T Fitting<T>(this T element)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.FitsWidth, rect.FitsHeight) = (true, true);
        return element;
    }
}
