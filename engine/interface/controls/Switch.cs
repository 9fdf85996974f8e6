namespace Quarnby.Engine;

/// <summary>On or off.</summary>
public sealed class Switch : Control, IHearsTap
{
    private bool _isSilent;

    /// <summary>Shown while it is on.</summary>
    public Node? Mark
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public Signal<bool> ValueChanged { get; } = new();

    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowValue();
            if (!_isSilent)
                ValueChanged.Raise(value);
        }
    }

    /// <summary>Shows a state that nobody has chosen: no listener is called.</summary>
    public void SetSilently(bool isOn)
    {
        _isSilent = true;
        IsOn = isOn;
        _isSilent = false;
    }

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Confirm();
    }

    protected internal override void Confirm()
    {
        if (IsUsable)
            IsOn = !IsOn;
    }

    private void ShowValue() => Mark.Live?.IsActive = IsOn;
}
