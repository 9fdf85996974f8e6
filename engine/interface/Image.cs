namespace Quarnby.Engine;

/// <summary>A picture or a plain shape: corners, border and shadow stay sharp at every size.</summary>
public sealed class Image : Graphic, IMeasured
{
    /// <summary>None: the plain colour.</summary>
    public Sprite? Sprite
    {
        get;
        set => this.Set(ref field, value)?.Resized();
    }

    public bool KeepsAspect
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    /// <summary>Larger than half the shorter side gives a fully round end.</summary>
    public float Corners
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    /// <summary>At the lower edge, when the shape runs from one colour to another.</summary>
    public Color? LowerColor
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    /// <summary>Inside the edge.</summary>
    public float BorderWidth
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }
    public Color BorderColor
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    /// <summary>A frame this far outside the edge, such as around what is selected; 0 none.</summary>
    public float FrameWidth
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }
    public Color FrameColor
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    public Shadow Shadow
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    public ImageFill FillKind
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }

    /// <summary>How much of the shape is there, 0 to 1.</summary>
    public float FillAmount
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    } = 1;

    float IMeasured.Measure(int axis) => Sprite is null ? -1 : (axis == 0 ? Sprite.Width : Sprite.Height) / Sprite.PixelsPerUnit * 100;

    internal override void Paint(Painter painter) => painter.Paint(this);
}
