/*
 * Shows one driver in the picker and passes him on when his button is pressed.
 */
namespace Quarnby;

public sealed class DriverPickerRowUI : Widget
{
    public Image portraitImage = null!;
    public Sprite defaultPortrait = null!;
    public Label nameText = null!,
        incomeText = null!,
        speedText = null!;
    public Button selectButton = null!;

    public Button SelectButton => selectButton;

    private Action? _onSelected;

    protected override void Prepare() => Listen(selectButton.Clicked, () => _onSelected?.Invoke());

    public void Setup(StaffData driver, Action<StaffData> onSelected)
    {
        var staff = StaffManager.Instance;
        // Replaces the action of the driver shown before. The listener from Prepare reads the
        // field at the press, so a reused row answers for the last driver set up.
        _onSelected = () => onSelected(driver);
        portraitImage.Sprite = staff?.GetStaffPortrait(driver) ?? defaultPortrait;
        nameText.Text = driver.staffName;
        incomeText.Text = StaffUiText.Bonus(driver);
        // Without a staff manager the multiplier counts as 1.
        speedText.ShowOrHide(StaffUiText.SpeedLine(staff?.GetDriverSpeedMultiplier(driver) ?? 1));
    }
}
