/*
 * Opens and closes the management window from the HUD. The button is in view while a registered
 * company and a built office both exist, which UpdateVisibility works out afresh on start and
 * whenever either is added or a save is loaded.
 */
namespace Quarnby;

/// <summary>The way to the management window, once there is a company with an office.</summary>
public sealed class ManagementHudButton : Widget
{
    public Button button = null!;
    public Node buttonRoot = null!;

    protected override void Prepare() => Listen(button.Clicked, OnClicked);

    protected override void Started()
    {
        Listen(CompanyManager.Instance?.OnCompanyRegistered, Registered);
        Listen(OfficeManager.Instance?.OnOfficeBuilt, UpdateVisibility);
        Listen(SaveManager.Instance?.OnAfterLoad, Loaded);
        UpdateVisibility();
    }

    private void Registered(CompanyData company) => UpdateVisibility();

    private void Loaded(SaveData save) => UpdateVisibility();

    /// <summary>
    /// Both conditions are read again at each call, so the order in which the signals arrive does
    /// not matter.
    /// </summary>
    private void UpdateVisibility() =>
        buttonRoot.IsActive = CompanyManager.Instance is { IsRegistered: true } && OfficeManager.Instance is { IsOfficeBuilt: true };

    private static void OnClicked()
    {
        if (ManagementPanelUI.Instance is { } panel)
            panel.Toggle();
        else
            Log.Error("[ManagementHudButton] ManagementPanelUI not found!");
    }
}
