namespace Quarnby.Engine;

/// <summary>Something that can be operated: by pointer, or by keyboard and gamepad while it is selected.</summary>
public abstract class Control : Component, IHearsPress, IHearsHover
{
    private bool _isHovered,
        _isPressed;

    /// <summary>The graphic that shows the state; by default the one on the same node.</summary>
    public Graphic? Target
    {
        get;
        set
        {
            field = value;
            RefreshState();
        }
    }
    public Tints Tints
    {
        get;
        set
        {
            field = value;
            RefreshState();
        }
    } = Tints.Usual;

    /// <summary>A colour that the rules give it, in place of its layout's; hovering and pressing start from it.</summary>
    public Color? BaseColor
    {
        get;
        set => this.Set(ref field, value)?.RefreshState();
    }

    /// <summary>Off: it looks greyed out and does nothing, but still catches taps.</summary>
    public bool IsInteractable
    {
        get;
        set => this.Set(ref field, value)?.RefreshState();
    } = true;

    /// <summary>Off: it looks like something for later. It still works, so that pressing it can tell what is missing.</summary>
    public bool IsReady
    {
        get;
        set => this.Set(ref field, value)?.RefreshState();
    } = true;

    /// <summary>Interactable, and so are all groups around it.</summary>
    public bool IsUsable
    {
        get
        {
            if (!IsInteractable || !IsActiveAndEnabled)
                return false;
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<AlphaGroup>() is { IsInteractable: false, IsEnabled: true })
                    return false;
            return true;
        }
    }

    public ControlState CurrentState { get; private set; }

    protected internal override void Activated() => RefreshState();

    protected internal override void Deactivated()
    {
        (_isHovered, _isPressed) = (false, false);
        if (Interface.Selected == this)
            Interface.Selected = null;
    }

    /// <summary>Enter, or the gamepad's lower button, while the control is selected.</summary>
    protected internal abstract void Confirm();

    /// <summary>Left and right while it is selected; false lets the selection move on.</summary>
    protected internal virtual bool Adjust(int direction) => false;

    public virtual void Pressed(PointerEvent pointer)
    {
        _isPressed = true;
        RefreshState();
    }

    public virtual void Released(PointerEvent pointer)
    {
        _isPressed = false;
        RefreshState();
    }

    public void HoverBegan(PointerEvent pointer)
    {
        _isHovered = true;
        RefreshState();
    }

    public void HoverEnded(PointerEvent pointer)
    {
        _isHovered = false;
        RefreshState();
    }

    internal void RefreshState()
    {
        if (Node is null)
            return;
        CurrentState =
            !IsUsable ? ControlState.Disabled
            : _isPressed ? ControlState.Pressed
            : _isHovered || Interface.Selected == this ? ControlState.Hovered
            : ControlState.Normal;
        if ((Target ?? Node.Get<Graphic>()).Live is { } target)
        {
            target.Tint = Tints.Of(CurrentState);
            if (BaseColor is { } color && Node.Get<IShowsState>() is null)
                target.Color = color;
        }
        foreach (var component in Node.Components)
            (component as IShowsState)?.Show(CurrentState);
    }
}
