namespace Quarnby.Engine;

/// <summary>Shows one of several options and lets the player pick another from a list.</summary>
public sealed class Dropdown : Control, IHearsTap
{
    private readonly List<DropdownOption> _options = [];
    private bool _isSilent;
    private Subscriptions? _whileOpen;

    /// <summary>Parts of the closed control.</summary>
    public Label? Caption { get; set; }
    public Image? CaptionPicture { get; set; }

    /// <summary>The open list, hidden until it is needed, and the row that is copied for each option: a button with a label.</summary>
    public Node? List { get; set; }
    public Button? Row { get; set; }

    /// <summary>In the <see cref="Row"/>, under a name that nothing else there has.</summary>
    public Image? RowPicture { get; set; }

    public Signal<int> ValueChanged { get; } = new();

    public IReadOnlyList<DropdownOption> Options => _options;

    public int Value
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
            if (field == value)
                return;
            field = value;
            ShowValue();
            if (!_isSilent)
                ValueChanged.Raise(value);
        }
    }

    internal bool IsOpen => List.Live is { IsActive: true };

    public void SetOptions(IEnumerable<DropdownOption> options)
    {
        _options.Clear();
        _options.AddRange(options);
        SetSilently(Value);
        if (IsOpen)
            Open();
    }

    /// <summary>Shows a choice that the player hasn't made: no listener is called.</summary>
    public void SetSilently(int value)
    {
        _isSilent = true;
        Value = value;
        _isSilent = false;
        ShowValue();
    }

    internal void Open()
    {
        if (List.Live is not { } list || Row.Live is not { } row)
            return;
        _whileOpen?.LeaveAll();
        foreach (var child in list.Children)
            if (child != row.Node)
                child.Destroy();
        row.Node.IsActive = false;
        for (var i = 0; i < _options.Count; i++)
            AddRow(list, row, i);
        list.IsActive = true;
        if (Interface.Selected == this)
            Interface.Selected = list.GetAllInChildren<Button>().ElementAtOrDefault(Value);
    }

    public void Close()
    {
        // Keys and gamepad go on where they opened it.
        if (IsOpen && Node.IsActiveInTree && Interface.Selected?.Node.IsBelow(List!) == true)
            Interface.Selected = this;
        List.Live?.IsActive = false;
    }

    protected internal override void Deactivated()
    {
        base.Deactivated();
        Close();
    }

    protected internal override void Frame()
    {
        // A press anywhere else closes the list.
        if (!IsOpen)
            return;
        foreach (var pointer in Input.Pointers)
            if (
                pointer.WasPressed
                && Interface.At(pointer.Position)?.Node is var over
                && over?.IsBelow(Node) != true
                && over?.IsBelow(List!) != true
            )
                Close();
    }

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Confirm();
    }

    protected internal override void Confirm()
    {
        if (IsOpen)
            Close();
        else if (IsUsable)
            Open();
    }

    private void AddRow(Node list, Button row, int index)
    {
        var copy = row.Node.Copy(list);
        copy.IsActive = true;
        if (copy.GetInChildren<Label>(evenInactive: true) is { } label)
            label.Text = _options[index].Text;
        if (RowPicture is not null && copy.FindDeep(RowPicture.Node.Name)?.Get<Image>() is { } picture)
            Show(picture, _options[index].Picture);
        (_whileOpen ??= NewSubscriptions()).Listen(
            copy.Get<Button>()!.Clicked,
            () =>
            {
                Close();
                Value = index;
            }
        );
    }

    private void ShowValue()
    {
        var option = Value < _options.Count ? _options[Value] : default;
        Caption.Live?.Text = option.Text ?? "";
        if (CaptionPicture.Live is { } picture)
            Show(picture, option.Picture);
    }

    private static void Show(Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.IsEnabled = sprite is not null;
    }
}
