namespace Quarnby;

/// <summary>A flat on the plan of a floor, or a floor beside that plan.</summary>
public sealed class ApartmentUnitCellUI : Widget
{
    public Button button = null!;
    public Label numberText = null!;
    public Label subText = null!;

    private Action<int>? _choose;

    /// <summary>The number that it stands for.</summary>
    public int Unit { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => _choose?.Invoke(Unit));

    public void Bind(Label number, Label sub, Button pressed) => (numberText, subText, button) = (number, sub, pressed);

    public void Show(int unit, string title, string sub, Color color, Action<int> choose)
    {
        (Unit, _choose) = (unit, choose);
        numberText.Text = title;
        subText.Text = sub;
        button.BaseColor = color;
    }
}
