namespace Quarnby.Engine;

// Where the rectangle really is: worked out when asked for, and kept until anything moves.
public sealed partial class Rectangle
{
    [Flags]
    internal enum Given : byte
    {
        None = 0,
        Width = 1,
        Height = 2,
        X = 4,
        Y = 8,
    }

    private Given _given;
    private Vector2 _givenSize,
        _givenMin;
    private long _version = -1;
    private Rectangle? _parent;
    private Vector2 _size,
        _min;
    private Matrix3x2 _toCanvas;

    public Vector2 Size
    {
        get
        {
            Refresh();
            return _size;
        }
    }
    public float Width => Size.X;
    public float Height => Size.Y;

    /// <summary>The element's own space has its origin at the pivot; this is what it covers there.</summary>
    public Area LocalArea
    {
        get
        {
            Refresh();
            return new(-_size.X * Pivot.X, -_size.Y * Pivot.Y, _size.X, _size.Y);
        }
    }

    /// <summary>The pivot seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Refresh();
            return _min + (_size * Pivot) - (_parent is { } parent ? parent._size * parent.Pivot : Vector2.Zero);
        }
        set => Position += value - LocalPosition;
    }

    /// <summary>The rectangle around, if there is one.</summary>
    public Rectangle? Parent
    {
        get
        {
            Refresh();
            return _parent;
        }
    }

    /// <summary>The nearest canvas, also one that is switched off.</summary>
    public Canvas? Canvas => Node.GetInParents<Canvas>();

    /// <summary>From the element's own space to its root canvas, whose origin is the lower left corner of the screen.</summary>
    internal Matrix3x2 ToCanvas
    {
        get
        {
            Refresh();
            return _toCanvas;
        }
    }

    /// <summary>The box around the element on the screen, in pixels.</summary>
    public Area ScreenArea
    {
        get
        {
            var (area, toCanvas, canvas) = (LocalArea, ToCanvas, Canvas?.Root);
            Vector2 min = new(float.MaxValue),
                max = new(float.MinValue);
            foreach (var corner in (ReadOnlySpan<Vector2>)[area.Min, area.Max, new(area.X, area.Max.Y), new(area.Max.X, area.Y)])
            {
                var point = Vector2.Transform(corner, toCanvas);
                point = canvas?.ToPixel(point) ?? (point * Interface.PixelsPerUnit);
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
            return Area.Between(min, max);
        }
    }

    /// <summary>A pixel of the screen in the element's own space. On a canvas in the world: where the main camera's ray meets it.</summary>
    public Vector2 ToLocal(Vector2 pixel)
    {
        var point = pixel / Interface.PixelsPerUnit;
        Canvas?.TryFindPoint(pixel, out point);
        return Matrix3x2.Invert(ToCanvas, out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;
    }

    /// <summary>A point of this element's own space as another element sees it.</summary>
    public Vector2 ToOther(Rectangle other, Vector2 point) =>
        Matrix3x2.Invert(other.ToCanvas, out var inverse) ? Vector2.Transform(Vector2.Transform(point, ToCanvas), inverse) : Vector2.Zero;

    private void Refresh()
    {
        Layouter.Settle();
        if (_version != Layouter.GeometryVersion)
            WorkOut();
    }

    private void WorkOut()
    {
        _version = Layouter.GeometryVersion;
        _parent = Node.Parent?.Get<Rectangle>();
        if (_parent is null)
        {
            WorkOutRoot();
            return;
        }
        if (_parent._version != _version)
            _parent.WorkOut();
        var room = _parent._size;
        _size = ExtraSize + ((AnchorMax - AnchorMin) * room);
        if ((_given & Given.Width) != 0)
            _size.X = _givenSize.X;
        if ((_given & Given.Height) != 0)
            _size.Y = _givenSize.Y;
        _min = ((AnchorMin + ((AnchorMax - AnchorMin) * Pivot)) * room) + Position - (_size * Pivot);
        if ((_given & Given.X) != 0)
            _min.X = _givenMin.X;
        if ((_given & Given.Y) != 0)
            _min.Y = _givenMin.Y;
        var place = _min + (_size * Pivot) - (room * _parent.Pivot);
        _toCanvas = Turned(place) * _parent._toCanvas;
    }

    private void WorkOutRoot()
    {
        if (Node.Get<Canvas>() is { IsInWorld: false })
        {
            _size = new Vector2(Screen.Width, Screen.Height) / Interface.PixelsPerUnit;
            _min = Vector2.Zero;
            _toCanvas = Matrix3x2.CreateTranslation(_size * Pivot);
            return;
        }
        _size = ExtraSize;
        if ((_given & Given.Width) != 0)
            _size.X = _givenSize.X;
        if ((_given & Given.Height) != 0)
            _size.Y = _givenSize.Y;
        _min = -_size * Pivot;
        _toCanvas = Matrix3x2.Identity;
    }

    private Matrix3x2 Turned(Vector2 place)
    {
        var matrix = Angle == 0 ? Matrix3x2.Identity : Matrix3x2.CreateRotation(Angle * Maths.ToRadians);
        if (Scale != Vector2.One)
            matrix = Matrix3x2.CreateScale(Scale) * matrix;
        matrix.Translation = place;
        return matrix;
    }

    /// <summary>A row, column or grid decides: what was set by hand waits until it is taken out.</summary>
    internal void Give(int axis, float? min, float? size)
    {
        if (size is { } s)
        {
            _givenSize[axis] = s;
            _given |= (Given)(1 << axis);
        }
        if (min is { } m)
        {
            _givenMin[axis] = m;
            _given |= (Given)(4 << axis);
        }
        Layouter.GeometryVersion++;
    }

    internal bool IsSizeGiven(int axis) => (_given & (Given)(1 << axis)) != 0;

    internal void ForgetGiven(int axis) => _given &= ~(Given)(5 << axis);
}
