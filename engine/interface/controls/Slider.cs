namespace Quarnby.Engine;

public sealed class Slider : Control, IHearsDrag
{
    private bool _isSilent;

    public float Min
    {
        get;
        set
        {
            field = value;
            SetSilently(Value);
        }
    }
    public float Max
    {
        get;
        set
        {
            field = value;
            SetSilently(Value);
        }
    } = 1;
    public bool IsWhole
    {
        get;
        set
        {
            field = value;
            SetSilently(Value);
        }
    }

    /// <summary>Grows with the value from the left edge of its parent.</summary>
    public Rectangle? FillArea
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Moves along its parent.</summary>
    public Rectangle? Handle
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>How far a key moves it; none: 1 for whole numbers, else a twentieth.</summary>
    public float? Step { get; set; }

    public Signal<float> ValueChanged { get; } = new();

    /// <summary>Enter, or the gamepad's lower button, while it is selected.</summary>
    public Signal Confirmed { get; } = new();

    public float Value
    {
        get;
        set
        {
            var old = field;
            field = Allowed(value);
            ShowValue();
            if (field != old && !_isSilent)
                ValueChanged.Raise(field);
        }
    }

    /// <summary>The value as a share of its range, 0 to 1.</summary>
    public float Share
    {
        get => Maths.InverseLerp(Min, Max, Value);
        set => Value = Maths.Lerp(Min, Max, value);
    }

    /// <summary>Shows a value that nobody has chosen: no listener is called.</summary>
    public void SetSilently(float value)
    {
        _isSilent = true;
        Value = value;
        _isSilent = false;
    }

    public override void Pressed(PointerEvent pointer)
    {
        base.Pressed(pointer);
        Follow(pointer);
    }

    void IHearsDrag.DragBegan(PointerEvent pointer) { }

    void IHearsDrag.Dragged(PointerEvent pointer) => Follow(pointer);

    void IHearsDrag.DragEnded(PointerEvent pointer) { }

    protected internal override void Confirm() => Confirmed.Raise();

    protected internal override bool Adjust(int direction)
    {
        Value += direction * (Step ?? (IsWhole ? 1 : (Max - Min) / 20));
        return true;
    }

    private float Allowed(float value)
    {
        value = Math.Clamp(value, Min, Math.Max(Min, Max));
        return IsWhole ? MathF.Round(value) : value;
    }

    private void Follow(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        var track = Handle.Live?.Parent ?? FillArea.Live?.Parent ?? Node.Rect;
        var area = track.LocalArea;
        if (area.Width > 0)
            Share = (track.ToLocal(pointer.Position).X - area.X) / area.Width;
    }

    private void ShowValue()
    {
        if (FillArea.Live is { } fill)
            fill.AnchorMax = new(Share, fill.AnchorMax.Y);
        if (Handle.Live is { } handle)
        {
            handle.AnchorMin = new(Share, handle.AnchorMin.Y);
            handle.AnchorMax = new(Share, handle.AnchorMax.Y);
        }
    }
}
