namespace Quarnby;

/// <summary>
/// The root of a window, with the parts that all windows have. While it is shown, its <see cref="Modal"/> holds back the
/// player and takes the keys.
/// </summary>
public sealed class WindowFrame : Widget
{
    /// <summary>In seconds: the second half of a double press must not reach a button that has only just been chosen.</summary>
    private const float SelectionDelay = 0.15f;

    public Modal modal = null!;
    public AlphaGroup group = null!;

    /// <summary>The window itself, without the dimmed game around it.</summary>
    public Rectangle card = null!;

    public Label title = null!;
    public Button closeButton = null!;

    /// <summary>Of a card with a header, the rest.</summary>
    public Rectangle? body;

    /// <summary>Where the selection begins, if that can be used; else it does at the first control of the body.</summary>
    public Control? start
    {
        get => _chosen is { IsUsable: true } ? _chosen : field;
        set => (field, _chosen) = (value, null);
    }

    /// <summary>Enter presses <see cref="start"/> for whoever opened the window with the mouse, too, and again after each click.</summary>
    public bool startsKeys;

    /// <summary>Of a list in which the keys start, what the player chose last: they go on there as long as it can be used.</summary>
    private Control? _chosen;

    private Tween? _fade;
    private RefreshTimer _unselected;

    /// <summary>What keys and gamepad had selected, and where it was.</summary>
    private (Control Control, Area Place)? _last;

    public bool IsShown => Node.IsActive;
    public bool IsFading => _fade is { IsDone: false };
    public bool IsClosing { get; private set; }

    /// <summary>
    /// Whoever has no pointer must see what he would press: always with a gamepad, and with the keyboard if the window says where its keys
    /// start, if he came here by them from the window below, or if what he had selected is gone.
    /// </summary>
    private bool LacksSelection =>
        Modal.Topmost == modal
        && !modal.KeepsArrows
        && TextInput.Focused is null
        && !Input.IsHeld(Key.MouseLeft)
        && (
            Interface.Selected is { } selected
                ? !selected.Node.IsBelow(Node)
                : Input.Device switch
                {
                    InputDevice.Gamepad => true,
                    InputDevice.KeyboardAndMouse => HasLostSelection || (startsKeys && start is { IsUsable: true }),
                    _ => HasLostSelection,
                }
        );

    private bool HasLostSelection => _last is var (control, _) && control.Live is not { Node.IsActiveInTree: true };

    private Control? FirstChoice
    {
        get
        {
            var node = (body ?? card).Node;
            if (_last is var (_, place) && Interface.FirstControl(node, control => TakesPlace(control, place)) is { } successor)
                return successor;
            if (start is { IsUsable: true })
                return start;
            return Interface.FirstControl(node, control => control != closeButton && !TabBar.Holds(control))
                ?? Interface.FirstControl(node, TabBar.HasChosen)
                ?? Interface.FirstControl(node);
        }
    }

    protected override void Frame()
    {
        if (Interface.Pointed is { } pointed && pointed.Node.IsBelow(Node))
        {
            _last = null;
            Choose(pointed);
        }
        // What is selected in a question above goes with it.
        if (Interface.Selected is { } selected && selected.Node.GetInParents<Modal>() == modal)
        {
            _last = (selected, selected.Node.Rect.ScreenArea);
            Choose(selected);
        }
        else if (LacksSelection)
            SelectSoon();
        // Not while a window above has the keys.
        else if (Modal.Topmost == modal && !HasLostSelection)
            _last = null;
    }

    // A fade that is cut off from above never reports its end.
    protected override void Deactivated()
    {
        if (IsClosing)
            Node.IsActive = false;
        Settle();
    }

    public void Show(WindowFade fade = default)
    {
        Settle();
        (_last, _chosen) = (null, null);
        Node.IsActive = true;
        if (fade.In <= 0)
            return;
        SetUsable(!fade.LocksWhileComing);
        _fade = group.FadeTo(1, fade.In, from: 0).With(fade.Ease).Then(() => SetUsable(true));
    }

    public void Hide(WindowFade fade = default)
    {
        if (fade.Out <= 0 || !Node.IsActiveInTree)
            Node.IsActive = false;
        else if (!IsClosing)
        {
            IsClosing = true;
            SetUsable(false);
            _fade = group.FadeTo(0, fade.Out).With(fade.Ease).Then(() => Node.IsActive = false);
        }
    }

    private void Choose(Control control)
    {
        if (start is null || control == start)
            return;
        var list = start.Node.GetInParents<ScrollView>();
        if (control.Node.Parent == start.Node.Parent || (list is not null && control.Node.IsBelow(list.Node)))
            _chosen = control;
    }

    private void SelectSoon()
    {
        if (!_unselected.IsDue(SelectionDelay))
            return;
        var choice = FirstChoice;
        // To who has just clicked, no list scrolls back.
        if (Input.Device != InputDevice.KeyboardAndMouse || Interface.Pointed is null || IsInSight(choice))
            Interface.Selected = choice;
    }

    private static bool IsInSight(Control? control) => control is not null && Interface.WhyNotTappable(control.Node.Rect) is null;

    /// <summary>A list that was filled anew has another control where the last one was pressed.</summary>
    private static bool TakesPlace(Control control, Area place) =>
        control.Node.Rect.ScreenArea is var area && (area.Contains(place.Centre) || place.Contains(area.Centre));

    private void Settle()
    {
        _fade?.Stop();
        IsClosing = false;
        group.Alpha = 1;
        SetUsable(true);
    }

    private void SetUsable(bool isUsable) => (group.IsInteractable, group.CatchesTaps) = (isUsable, isUsable);
}
