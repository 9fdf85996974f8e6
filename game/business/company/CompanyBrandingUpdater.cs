/*
 * Carries the company's name and logo to the sign at the base, the labels on screen and the
 * vehicle decals. A registered company is applied quietly at the start; after that
 * OnCompanyBrandingChanged applies it with particles and sound. Decals sit in a static set, so
 * they can be registered without an instance of the manager, and RefreshAllDecals asks the active
 * ones to dress themselves.
 */
namespace Quarnby;

/// <summary>Puts the company's name and logo on the sign at the base, and on every decal.</summary>
public sealed class CompanyBrandingUpdater : Manager<CompanyBrandingUpdater>
{
    private const float SoundVolume = 0.4f;

    /// <summary>
    /// Registering the same decal twice leaves one entry.
    /// </summary>
    private static readonly HashSet<VehicleBrandingDecal> RegisteredDecals = [];

    public Image? baseSignRenderer,
        companyLogoUI;
    public Label? baseSignText,
        baseSignTextWorld,
        companyNameUI;

    /// <summary>What the sign says until there is a company.</summary>
    public Node? unbranded;

    /// <summary>Jumps when the branding changes.</summary>
    public Rectangle? signFace;
    public ParticleEmitter? updateParticles;

    /// <summary>
    /// The set is static and outlives the instances, so it is emptied before a new start fills it;
    /// otherwise decals of the last run would linger.
    /// </summary>
    [AtStart(StartStage.Earliest)]
    private static void Reset() => RegisteredDecals.Clear();

    protected override void Started()
    {
        Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, Changed);
        // Branding that was published before this listener existed raised a signal nobody here
        // heard, so the current state is fetched once.
        if (CompanyManager.Instance is { IsRegistered: true } company)
            ApplyBranding(company.Data, playEffects: false);
    }

    public static void RegisterDecal(VehicleBrandingDecal decal) => RegisteredDecals.Add(decal);

    public static void UnregisterDecal(VehicleBrandingDecal decal) => RegisteredDecals.Remove(decal);

    public static int GetDecalCount() => RegisteredDecals.Count;

    /// <summary>Those that are switched off catch up when they come back.</summary>
    public static void RefreshAllDecals()
    {
        // Destroyed decals go first, so the loop never touches them. ApplyCurrentBranding mustn't
        // register new decals: adding to the set during the loop makes the enumeration throw.
        RegisteredDecals.RemoveWhere(static decal => decal.IsDestroyed);
        foreach (var decal in RegisteredDecals)
            if (decal.Node.IsActiveInTree)
                decal.ApplyCurrentBranding();
    }

    /// <summary>Once, for a picture that has no <see cref="VehicleBrandingDecal"/>.</summary>
    public static void ApplyDecalToVehicle(Image? picture)
    {
        // An unregistered company, one without logos and a logo without a decal all end in null,
        // which switches the picture off and leaves its sprite alone.
        var decal = CompanyManager.Instance is { IsRegistered: true } company ? company.CurrentLogo?.vehicleDecal : null;
        picture.Live?.Node.IsActive = decal is not null;
        if (decal is not null)
            picture.Live?.Sprite = decal;
    }

    public void ApplyBranding(CompanyData? data, bool playEffects)
    {
        if (data is null)
            return;
        var logo = CompanyManager.Instance?.CurrentLogo;
        unbranded.Live?.IsActive = false;
        // A logo without a sign sprite leaves the sign as it was, whereas the icon below is passed
        // on even when it is null.
        if (logo?.signSprite is { } sign)
            baseSignRenderer.Live?.ShowOrHide(sign);
        if (logo is not null)
            companyLogoUI.Live?.ShowOrHide(logo.icon);
        // The name is the player's own text, hence verbatim.
        foreach (var label in (ReadOnlySpan<Label?>)[baseSignText, baseSignTextWorld, companyNameUI])
            label.Live?.Verbatim().Text = data.companyName;
        signFace.Live?.Punch(0.12f, 0.8f);
        RefreshAllDecals();
        // The punch of the sign and the decals come in either case; playEffects governs the
        // particles and the sound.
        if (!playEffects)
            return;
        updateParticles.Live?.Play();
        GameSfx.Play2D("company_branding", SoundVolume);
    }

    private void Changed(CompanyData data) => ApplyBranding(data, playEffects: true);
}
