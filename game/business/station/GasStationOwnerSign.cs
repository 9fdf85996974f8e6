namespace Quarnby;

/// <summary>The board at the road: "for sale" until the station is bought, then the company's name.</summary>
public sealed class GasStationOwnerSign : Widget
{
    public Label words = null!;

    protected override void Started()
    {
        words.Verbatim();
        Listen(GasStationBusinessManager.Instance, b => b.OnStateChanged += Write, b => b.OnStateChanged -= Write);
        Listen(CompanyManager.Instance, c => c.OnCompanyBrandingChanged += OnNamed, c => c.OnCompanyBrandingChanged -= OnNamed);
        Listen(() => LocalizationManager.OnLanguageChanged += Write, () => LocalizationManager.OnLanguageChanged -= Write);
        Write();
    }

    private void OnNamed(CompanyData company) => Write();

    private void Write() =>
        words.Text =
            GasStationBusinessManager.Instance is not { IsOwned: true } ? Loc.Get("gas_sign_for_sale")
            : CompanyManager.Instance?.Data is { isRegistered: true } company ? company.companyName
            : Loc.Get("sign_fuel");
}
