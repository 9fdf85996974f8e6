/*
 * Writes one amount, shortened to fit, into the icon, label and root that the strip's layout hands
 * it.
 */
namespace Quarnby;

/// <summary>An icon and an amount in the resource strip.</summary>
[Authored]
public sealed class ResourceHudSlot
{
    public Image icon = null!;
    public Label amountText = null!;
    public Node root = null!;

    /// <summary>
    /// Below 1000 the number stays whole; 1500 becomes 1.5K and 2,500,000 becomes 2.5M, rounded to
    /// one decimal.
    /// </summary>
    public static string FormatAmount(int amount) =>
        amount switch
        {
            < 1000 => $"{amount}",
            < 1_000_000 => $"{amount / 1000f:F1}K",
            _ => $"{amount / 1_000_000f:F1}M",
        };

    public void SetAmount(int amount) => amountText.Text = FormatAmount(amount);

    /// <summary>
    /// Without a sprite the present one stays.
    /// </summary>
    public void SetIcon(Sprite? sprite) => icon.Sprite = sprite ?? icon.Sprite;

    public void SetVisible(bool visible) => root.IsActive = visible;
}
