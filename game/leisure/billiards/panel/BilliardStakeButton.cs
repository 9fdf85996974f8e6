namespace Quarnby;

/// <summary>One of the stakes that an opponent accepts.</summary>
public sealed class BilliardStakeButton : Widget
{
    public Button button = null!;
    public Label label = null!;
    public Node? selectedMark;
    public Node? lockedMark;

    public Color idleColor = new(1, 1, 1, 0.12f);
    public Color selectedColor = new(0.98f, 0.8f, 0.22f, 0.95f);
    public Color disabledColor = new(1, 1, 1, 0.05f);
    public Color labelColor = Color.White;
    public Color labelSelectedColor = new(0.1f, 0.1f, 0.12f);
    public Color labelDisabledColor = new(1, 1, 1, 0.62f);

    private Action? _choose;

    protected override void Prepare() => Listen(button.Clicked, () => _choose?.Invoke());

    /// <summary>One that is out of reach can still be pressed, to hear why.</summary>
    public void Show(int stake, bool isAffordable, bool isSelected, Action choose)
    {
        _choose = choose;
        label.Text = stake < 1 ? Loc.GetOr("billiards_stake_free", "Без ставки") : Dollars.Of(stake);
        (button.BaseColor, label.Color) =
            isSelected ? (selectedColor, labelSelectedColor)
            : isAffordable ? (idleColor, labelColor)
            : (disabledColor, labelDisabledColor);
        selectedMark?.IsActive = isSelected;
        lockedMark?.IsActive = !isAffordable;
    }
}
