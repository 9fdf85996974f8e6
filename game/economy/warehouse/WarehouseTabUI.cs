namespace Quarnby;

/// <summary>The tab of one category. Its ground and its keys are those of the <see cref="TabBar"/> that it stands in.</summary>
public sealed class WarehouseTabUI : Widget
{
    public Button button = null!;
    public Label label = null!;
    public Color activeLabelColor = Theme.Text,
        inactiveLabelColor = Theme.Text2OverWorld;

    private Action<int>? _onClick;
    private bool? _selected;

    public int Index { get; private set; }
    public Label Label => label;

    protected override void Prepare() => Listen(button.Clicked, () => _onClick?.Invoke(Index));

    public void Init(int index, Action<int> onClick) => (Index, _onClick, _selected) = (index, onClick, null);

    public void SetSelected(bool selected, bool animate)
    {
        if (selected == _selected)
            return;
        _selected = selected;
        label.Color = selected ? activeLabelColor : inactiveLabelColor;
        if (selected && animate)
            Node.Rect.Punch(0.06f, 0.22f);
    }
}
