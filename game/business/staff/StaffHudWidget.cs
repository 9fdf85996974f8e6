namespace Quarnby;

/// <summary>Shows how many of the office's seats are taken, and leads to the staff.</summary>
public sealed class StaffHudWidget : Widget
{
    public Button widgetButton = null!;
    public Image staffIcon = null!;
    public Label staffCountText = null!;
    public Color normalColor = Color.White,
        fullColor = new(1, 0.8f, 0.2f),
        warningColor = new(1, 0.4f, 0.4f);

    private static (int Used, int Total) Seats => OfficeManager.Instance is { } office ? (office.UsedSlots, office.TotalSlots) : default;

    protected override void Prepare() => Listen(widgetButton.Clicked, OnWidgetClicked);

    // The office tells of every hire, dismissal, purchase, level and load.
    protected override void Started()
    {
        Listen(OfficeManager.Instance?.OnSlotsChanged, UpdateDisplay);
        UpdateDisplay(Seats.Used, Seats.Total);
    }

    private void UpdateDisplay(int used, int total)
    {
        var color = (total - used) switch
        {
            <= 0 => fullColor,
            1 => warningColor,
            _ => normalColor,
        };
        staffCountText.Show($"{used}/{total}", color);
        staffIcon.Color = total >= 1 && used >= total ? fullColor : normalColor;
    }

    private static void OnWidgetClicked()
    {
        if (ManagementPanelUI.Instance is { } management)
        {
            management.OpenToStaffTab();
            return;
        }
        Log.Warning("[StaffHudWidget] ManagementPanelUI not found!");
        HudHintToastUI.Instance?.Show(Loc.GetOr("hud_hint_staff", "Это индикатор персонала: {0} из {1}", Seats.Used, Seats.Total));
    }
}
