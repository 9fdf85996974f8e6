namespace Quarnby.Engine;

/// <summary>A picture or a plain shape: corners, border and shadow stay sharp at every size.</summary>
public sealed class Image : Graphic, IMeasured
{
    /// <summary>None: the plain colour.</summary>
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Resized();
        }
    }

    public bool KeepsAspect
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>Larger than half the shorter side gives a fully round end.</summary>
    public float Corners
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>At the lower edge, when the shape runs from one colour to another.</summary>
    public Color? LowerColor
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>Inside the edge.</summary>
    public float BorderWidth
    {
        get;
        set => SetAndRedraw(ref field, value);
    }
    public Color BorderColor
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>A frame this far outside the edge, such as around what is selected; 0 none.</summary>
    public float FrameWidth
    {
        get;
        set => SetAndRedraw(ref field, value);
    }
    public Color FrameColor
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    public Shadow Shadow
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    public ImageFill FillKind
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>How much of the shape is there, 0 to 1.</summary>
    public float FillAmount
    {
        get;
        set => SetAndRedraw(ref field, value);
    } = 1;

    float IMeasured.Measure(int axis) => Sprite is null ? -1 : (axis == 0 ? Sprite.Width : Sprite.Height) / Sprite.PixelsPerUnit * 100;

    internal override void Paint(Painter painter) => painter.Paint(this);
}
