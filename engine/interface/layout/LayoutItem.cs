namespace Quarnby.Engine;

/// <summary>Tells the row or column around how much room an element takes.</summary>
public sealed class LayoutItem : Component
{
    /// <summary>A fixed size instead of the measured one.</summary>
    public float? Width
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }
    public float? Height
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    public float MinWidth
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }
    public float MinHeight
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>0: no limit. A wrapping text grows in height from here on.</summary>
    public float MaxWidth
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Its part of the room that is left over along the row or column.</summary>
    public float Grow
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Takes no place: the element stays where it was put by hand.</summary>
    public bool IsFree
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    internal float? Size(int axis) => axis == 0 ? Width : Height;

    internal float Limit(int axis, float size)
    {
        size = Math.Max(size, axis == 0 ? MinWidth : MinHeight);
        return axis == 0 && MaxWidth > 0 ? Math.Min(size, MaxWidth) : size;
    }

    private void Changed() => Node?.Get<Rectangle>()?.Reshaped();
}
