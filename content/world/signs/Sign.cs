using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>
/// Words on a board or a wall that faces forward (+z), in the player's language and as large as their field allows:
/// <c>new Sign("sign_cafe", new(0, 4, 5.2f), 3, 0.9f).PutOn(site)</c>, or among the <see cref="Prop.Signs"/> of a prop.
/// </summary>
/// <param name="Key">Of the text.</param>
/// <param name="At">The middle of the field, a finger's breadth before the board.</param>
public sealed record Sign(string Key, Vector3 At, float Width, float Height)
{
    /// <summary>From how many times the height of its letters a sign is read.</summary>
    private const float Legible = 150;

    /// <summary>Degrees around the upright axis, for a board that faces another way.</summary>
    public float Turn { get; init; }

    /// <summary>Letters take no light, so they read best pale on a dark board.</summary>
    public Color Color { get; init; } = Color.Hex("#F2EEE4");

    public int Lines { get; init; } = 1;

    /// <summary>Metres from which it is written even before it can be read: for a board that drivers look at from afar.</summary>
    public float SeenFrom { get; init; }

    /// <summary>The key is itself what is written, in all languages: a proper name, a number, an arrow.</summary>
    public bool IsLiteral { get; init; }

    /// <summary>Metres within which it is written.</summary>
    internal float Reach => MathF.Max(SeenFrom, LegibleFrom);

    private float LegibleFrom => Legible * Height / Lines;

    /// <summary>Coarser for one that is seen from afar: a canvas whose units are too small on the screen isn't drawn.</summary>
    private float UnitsHigh => 40 * LegibleFrom / Reach;

    /// <summary>Only where something draws.</summary>
    public void PutOn(Node board)
    {
        if (GraphicsSettings.CanDraw)
            Write(board);
    }

    public Label Write(Node? board)
    {
        var size = 0.8f * UnitsHigh / Lines;
        var label = IsLiteral ? Text(Key, size, Color, FontWeight.Bold) : Words(Key, size, Color, FontWeight.Bold);
        (label.Align, label.HeightAlign) = (TextAlign.Centre, TextHeightAlign.Middle);
        (label.MinFontSize, label.MaxLines, label.Wraps) = (size / 3, Lines, Lines > 1);
        var field = Area(label.Fill()).Size(UnitsHigh * Width / Height, UnitsHigh).Named("Sign").Node;
        field.SetParent(board, keepPlace: false);
        // A canvas is read against its forward direction.
        field.SetLocalPlace(At, Maths.Yaw(Turn + 180));
        field.LocalScale = new(Height / UnitsHigh);
        field.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        return label;
    }

    /// <summary>In the world's axes, on something that stands there.</summary>
    internal Sign On(Spot spot) => this with { At = spot.Position + Vector3.Transform(At, spot.Rotation), Turn = spot.Heading + Turn };
}
