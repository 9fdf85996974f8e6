using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Lines of chalk on a slate that faces forward (+z). They are written when the camera first comes near.</summary>
public abstract class SlateBoard : Component
{
    protected static readonly Color Chalk = Color.Hex("#F2EEE4");

    private const float ReadFrom = 45,
        UnitsPerMetre = 140,
        Interval = 1;

    private Node? _writing;
    private double _due;

    /// <summary>In metres.</summary>
    protected abstract Vector2 Size { get; }
    protected abstract Vector3 Middle { get; }

    protected sealed override void Frame()
    {
        if (Time.RealNow < _due || Camera.Main is not { } camera)
            return;
        _due = Time.RealNow + Interval;
        var isNear = Vector3.Distance(camera.Node.Position, Node.Position) < ReadFrom;
        if (isNear)
        {
            _writing ??= PutUp();
            Refresh();
        }
        _writing?.IsActive = isNear;
    }

    protected abstract Component Lines();

    protected abstract void Refresh();

    private Node PutUp()
    {
        var field = Area(Lines().Fill()).Size(Size.X * UnitsPerMetre, Size.Y * UnitsPerMetre).Named("Slate").Node;
        field.SetParent(Node, keepPlace: false);
        // A canvas is read against its forward direction.
        field.SetLocalPlace(Middle, Maths.Yaw(180));
        field.LocalScale = new(1 / UnitsPerMetre);
        field.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        return field;
    }
}
