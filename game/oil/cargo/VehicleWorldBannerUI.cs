/*
 * Switches the cargo, fuel and condition sections on or off, and writes each text in a colour
 * picked by the caller's flag. Thresholds for full or warning are the caller's business.
 */
namespace Quarnby;

/// <summary>The three sections of a vehicle's banner.</summary>
public sealed class VehicleWorldBannerUI : Widget
{
    /// <summary>
    /// Sections and labels must be assigned before the methods run, since none checks for null.
    /// </summary>
    public Node cargoSection = null!,
        fuelSection = null!,
        conditionSection = null!;
    public Label cargoText = null!,
        fuelText = null!,
        conditionText = null!;
    public Color NormalColor = Theme.Text,
        FullColor = Theme.Warning,
        WarnColor = Theme.CannotPay;

    public void Configure(bool showCargo, bool showFuel, bool showCondition)
    {
        cargoSection.IsActive = showCargo;
        fuelSection.IsActive = showFuel;
        conditionSection.IsActive = showCondition;
    }

    public void SetCargo(string text, bool full) => cargoText.Show(text, full ? FullColor : NormalColor);

    public void SetFuel(string text, bool warn) => fuelText.Show(text, warn ? WarnColor : NormalColor);

    public void SetCondition(string text, bool warn) => conditionText.Show(text, warn ? WarnColor : NormalColor);
}
