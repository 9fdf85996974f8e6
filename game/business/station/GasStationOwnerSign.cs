/*
 * Writes the sign once at start and again on each change of station state, company branding or
 * language, always through Write, which reads the managers afresh.
 */
namespace Quarnby;

/// <summary>The board at the road: "for sale" until the station is bought, then the company's logo and name.</summary>
public sealed class GasStationOwnerSign : Widget
{
    public Image logo = null!;
    public Label words = null!;

    protected override void Started()
    {
        words.Verbatim();
        Listen(GasStationBusinessManager.Instance?.OnStateChanged, Write);
        Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, OnNamed);
        Listen(LocalizationManager.OnLanguageChanged, Write);
        Write();
    }

    private void OnNamed(CompanyData company) => Write();

    private void Write()
    {
        var isOwned = GasStationBusinessManager.Instance is { IsOwned: true };
        var owner = isOwned && CompanyManager.Instance is { IsRegistered: true } company ? company : null;
        // An owned station whose company is unregistered or has a null name falls back to the
        // "sign_fuel" text.
        words.Text = owner?.Data.companyName ?? Loc.Get(isOwned ? "sign_fuel" : "gas_sign_for_sale");
        logo.Sprite = owner?.CurrentLogo?.signSprite;
        // Without a logo the image is switched off.
        logo.Node.IsActive = logo.Sprite is not null;
    }
}
