namespace Quarnby.Engine;

/// <summary>On or off. In a group, switching one on switches the others off.</summary>
public sealed class Switch : Control, IHearsTap
{
    /// <summary>Shown while it is on.</summary>
    private bool _isSilent;

    public Node? Mark
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Switches below this node belong together: one of them is always on.</summary>
    public Node? Group { get; set; }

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
            if (value)
                SwitchOthersOff();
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
        if (IsUsable && !(IsOn && Group is not null))
            IsOn = !IsOn;
    }

    private void ShowValue() => Mark.Live?.IsActive = IsOn;

    private void SwitchOthersOff()
    {
        if (Group.Live is not { } group)
            return;
        foreach (var other in group.GetAllInChildren<Switch>())
            if (other != this && other.Group == Group)
                other.IsOn = false;
    }
}
