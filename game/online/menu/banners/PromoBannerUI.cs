/*
 * Shows a stripe while it has a link and an unclaimed reward, and on a click grants the reward and
 * opens the page. Derived classes supply the link, the reward's id and the gems. Refresh runs at
 * the start and after each OnSaveRead, so the stripe follows the save.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>A stripe that opens a page of the game, and pays the saved game for the first visit.</summary>
public abstract class PromoBannerUI : Widget
{
    public CharacterSelectUI screen = null!;

    /// <summary>Comes and goes, so it is a child.</summary>
    public Node visualRoot = null!;
    public Button button = null!;
    public Label rewardText = null!;
    public int rewardMoney;

    /// <summary>Stands among the save's one-time bundles once the reward is paid.</summary>
    protected abstract string? RewardId { get; }
    protected abstract string Link { get; }
    protected abstract string LogPrefix { get; }
    protected virtual int Gems => 0;

    public bool HasUrl => !string.IsNullOrWhiteSpace(Link);

    /// <summary>
    /// Also false without an id or a readable save, so the stripe is hidden when there is nothing
    /// to pay into.
    /// </summary>
    private bool IsUnclaimed =>
        RewardId is { } id
        && SaveManager.Instance?.PeekSlotData(SaveManager.MainSlotId) is { } save
        && !save.purchasedIapBundles.Contains(id);

    protected override void Prepare() => Listen(button.Clicked, Visit);

    protected override void Activated() => WhileActive.Listen(screen.OnSaveRead, Refresh);

    protected override void Started() => Refresh();

    public void Refresh()
    {
        visualRoot.IsActive = HasUrl && IsUnclaimed;
        // An amount of zero is left out: 1500 money and no gems give "+1 500$" with no space after
        // it.
        string?[] parts = [rewardMoney > 0 ? $"+{Grouped(rewardMoney)}$" : null, Gems > 0 ? $"+{Grouped(Gems)}" : null];
        rewardText.Text = string.Join(' ', parts.OfType<string>());
    }

    private void Visit()
    {
        if (!HasUrl || RewardId is not { } id)
        {
            Log.Warning(LogPrefix + "url пуст или нет one-time id — клик игнорируется.");
            return;
        }
        // Checked again at the click, because the save may have changed since Refresh. After a
        // grant RefreshSaveInfo raises OnSaveRead, which brings Refresh back here.
        if (IsUnclaimed && SaveManager.Instance!.GrantPurchaseFromMenu(rewardMoney, Gems, 0, null, id))
            screen.RefreshSaveInfo();
        var link = Link.Trim();
        // The page opens even when nothing was granted. A link without "://" gets https in front.
        Browser.Open(link.Contains("://", StringComparison.Ordinal) ? link : "https://" + link);
    }

    /// <summary>
    /// The invariant culture groups with commas whatever the system's language, so 12500 becomes
    /// "12 500".
    /// </summary>
    private static string Grouped(int amount) => amount.ToString("N0", CultureInfo.InvariantCulture).Replace(',', ' ');
}
