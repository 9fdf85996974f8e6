namespace Quarnby;

/// <summary>The company's logo and name on a door, or on a wall.</summary>
public sealed class VehicleBrandingDecal : Component
{
    public Image spriteRenderer = null!;
    public Label nameText = null!;
    public bool hideIfNoCompany = true;

    /// <summary>What a board says until there is a company.</summary>
    public Node? standIn;

    protected override void Activated() => ApplyCurrentBranding();

    protected override void Started()
    {
        CompanyBrandingUpdater.RegisterDecal(this);
        ApplyCurrentBranding();
    }

    protected override void Destroyed() => CompanyBrandingUpdater.UnregisterDecal(this);

    public void ApplyCurrentBranding()
    {
        standIn?.IsActive = CompanyManager.Instance is not { IsRegistered: true };
        if (CompanyManager.Instance is not { IsRegistered: true } company)
        {
            SetVisible(false);
            return;
        }
        nameText.Verbatim().Text = company.Data.companyName;
        ApplyLogo(company.CurrentLogo);
    }

    public void ApplyLogo(CompanyLogo? logo)
    {
        spriteRenderer.Sprite = logo?.vehicleDecal ?? spriteRenderer.Sprite;
        SetVisible(logo?.vehicleDecal is not null);
    }

    public void SetVisible(bool visible)
    {
        // With hideIfNoCompany off a request to hide does nothing, and what was in view stays.
        if (visible || hideIfNoCompany)
            (spriteRenderer.IsEnabled, nameText.IsEnabled) = (visible, visible);
    }
}
