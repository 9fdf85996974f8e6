/*
 * Bundles one logo's name, colours and sprites, any of which may be missing.
 */
namespace Quarnby;

public sealed class CompanyLogo
{
    /// <summary>For the log.</summary>
    public string displayName = "Логотип";
    public Sprite? icon,
        vehicleDecal,
        signSprite;
    public Color primaryColor = Color.White,
        secondaryColor = Color.Black;
}
