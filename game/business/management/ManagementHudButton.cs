namespace Quarnby;

/// <summary>The way to the management window, once there is a company with an office.</summary>
public sealed class ManagementHudButton : Widget
{
    public Button button = null!;
    public Node buttonRoot = null!;

    protected override void Prepare() => button.Clicked += OnClicked;

    protected override void Started()
    {
        Listen(CompanyManager.Instance, c => c.OnCompanyRegistered += Registered, c => c.OnCompanyRegistered -= Registered);
        Listen(OfficeManager.Instance, o => o.OnOfficeBuilt += UpdateVisibility, o => o.OnOfficeBuilt -= UpdateVisibility);
        Listen(SaveManager.Instance, s => s.OnAfterLoad += Loaded, s => s.OnAfterLoad -= Loaded);
        UpdateVisibility();
    }

    private void Registered(CompanyData company) => UpdateVisibility();

    private void Loaded(SaveData save) => UpdateVisibility();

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
