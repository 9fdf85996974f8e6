/*
 * Reports the oil business from scouting a site to selling the oil, and explains its costs and
 * income. ListenToOil subscribes to the static events, the rig limit and the rig panel. Sites and
 * refineries also have events on each instance, so SyncRegistries has to run repeatedly to pick up
 * new ones, with _watched keeping them from being subscribed twice. Handlers match payments by
 * SpendPending or book a known amount with Earn and Spend; rig starts and crafts also feed the
 * session summary.
 */
using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// Rigs, drilling sites and the refinery.
public sealed partial class GameplayAnalytics
{
    // Sites and refineries raise events of their own, and come and go while the game runs.
    private readonly HashSet<Component> _watched = [];
    /// <summary>
    /// Kept after subscribing, because HandleRigStarted asks it whether the player has the panel
    /// open.
    /// </summary>
    private OilRigPanelUI? _rigPanel;

    private void ListenToOil()
    {
        // The search takes in inactive objects, as a closed panel may be one. It must come before
        // the last subscription below, which uses the result.
        _rigPanel = Scenes.Find<OilRigPanelUI>(evenInactive: true);
        WhileActive.Listen(OilRefineryTerminal.OnSold, HandleOilSold);
        WhileActive.Listen(DrillingSiteController.OnRigBuilt, HandleRigBuilt);
        WhileActive.Listen(OilRigController.OnProductionStarted, HandleRigStarted);
        WhileActive.Listen(OilRigController.OnRepaired, HandleRigRepaired);
        WhileActive.Listen(OilRigController.OnFuelBoughtRemote, HandleRigFuelBought);
        WhileActive.Listen(OilRigController.OnUpgradePurchased, HandleRigUpgrade);
        WhileActive.Listen(GoldNuggetPickup.OnCollected, HandleGoldNugget);
        WhileActive.Listen(OilRigLimitManager.Instance?.OnRigCountChanged, HandleRigCountChanged);
        WhileActive.Listen(_rigPanel?.OnFuelPurchased, HandleRigFuelBought);
    }

    private void SyncRegistries()
    {
        // Starts the wait for the next sync afresh.
        _registryTimer = 0;
        // Destroyed objects go first, so the set doesn't grow with every site or refinery that has
        // come and gone.
        _watched.RemoveWhere(static watched => watched.IsDestroyed);
        // Add returns false for a site already in the set. With A and B known and C new, just C is
        // subscribed; without the check a scout at A would be reported once more after every sync.
        for (var i = 0; i < DrillingSiteController.All.Count; i++)
            if (_watched.Add(DrillingSiteController.All[i]))
                ListenTo(DrillingSiteController.All[i]);
        for (var i = 0; i < RefineryController.All.Count; i++)
            if (_watched.Add(RefineryController.All[i]))
                ListenTo(RefineryController.All[i]);
    }

    private void ListenTo(DrillingSiteController site)
    {
        // OnRigBuilt is missing here on purpose of its kind: it is static and subscribed once in
        // ListenToOil, and a subscription per site would report each rig several times.
        WhileActive.Listen(site.OnScoutStarted, HandleScoutStarted);
        WhileActive.Listen(site.OnScoutCompleted, HandleScoutCompleted);
        WhileActive.Listen(site.OnLandPurchased, HandleLandPurchased);
        WhileActive.Listen(site.OnBuildStarted, HandleRigBuildStarted);
    }

    private void ListenTo(RefineryController refinery)
    {
        WhileActive.Listen(refinery.OnRecipeCompleted, HandleRecipeCompleted);
        WhileActive.Listen(refinery.OnUpgradeApplied, HandleRefineryUpgrade);
    }

    private static void HandleOilSold(int units, int money)
    {
        Earn("oil_refinery", "oil", Money, money);
        // The seconds are given when the guide exists and its elapsed time is above zero;
        // otherwise Unknown is sent in their place.
        var sinceGuideBegan = FtueManager.Instance is { ElapsedSeconds: > 0 } guide ? guide.SecondsSinceStart : Unknown;
        Track(
            "oil_sold",
            Of("barrel_count", units),
            Of("money_earned", money),
            Of("sec_since_ftue_start", sinceGuideBegan),
            Of("value", money)
        );
    }

    private void HandleRigStarted(OilRigController rig)
    {
        _summary.RigStarts++;
        // A panel that is closed, gone or was not found counts as remote. Remote starts are thus a
        // part of RigStarts and must not be added to them.
        if (_rigPanel.Live is not { IsOpen: true })
            _summary.RigStartsRemote++;
    }

    // This frame only: a repair can be free, and would then claim whatever was bought just before.
    private static void HandleRigRepaired(OilRigController rig) => SpendPending("rig_repair", null, thisFrameOnly: true);

    /// <summary>
    /// Serves both the panel and the remote purchase. The event brings the cost, so there is no
    /// pending payment to look for.
    /// </summary>
    private static void HandleRigFuelBought(OilRigController rig, float litres, int cost) => Spend("rig_fuel", null, Money, cost);

    /// <summary>
    /// The kind of upgrade names the expense as well as the parameter, while the rig's id goes just
    /// into the event.
    /// </summary>
    private static void HandleRigUpgrade(OilRigController rig, string kind, int level) =>
        TrackPaid("rig_upgrade", SpendPending("rig_upgrade", kind), Of("rig_id", RigId(rig)), Of("upgrade", kind), Of("level", level));

    private static void HandleRigCountChanged(int current, int max) => SetProperty("rigs", current);

    /// <summary>
    /// The expense is booked by type of site, not by single site; which one it was is told by
    /// SiteParams.
    /// </summary>
    private static void HandleScoutStarted(DrillingSiteController site) =>
        TrackPaid("site_scout", SpendPending("site_scout", SiteType(site)), SiteParams(site));

    /// <summary>
    /// Scouting was paid at its start, so the result is reported without a payment, with the
    /// potential added behind the site's common parameters.
    /// </summary>
    private static void HandleScoutCompleted(DrillingSiteController site, float potential) =>
        Track("site_scouted", [.. SiteParams(site), Of("potential", potential)]);

    private static void HandleLandPurchased(DrillingSiteController site) =>
        TrackPaid("land_buy", SpendPending("land", SiteType(site)), SiteParams(site));

    private static void HandleRigBuildStarted(DrillingSiteController site) =>
        TrackPaid("rig_build_start", SpendPending("rig_build", SiteType(site)), SiteParams(site));

    private static void HandleRigBuilt(DrillingSiteController site, OilRigController rig) =>
        Track("rig_built", [.. SiteParams(site), Of("rig_id", RigId(rig))]);

    private static void HandleGoldNugget(int gems)
    {
        Earn("gold_nugget", null, Gems, gems);
        Track("gold_nugget", Of("gems", gems));
    }

    private void HandleRecipeCompleted(RefineryRecipe recipe, int output)
    {
        // Crafts that finish outside live play are left out of both the summary and the events.
        if (!_live)
            return;
        _summary.Crafts++;
        Track("refinery_craft", Of("product", $"{recipe.outputResource}"), Of("amount", output));
    }

    private static void HandleRefineryUpgrade(string branch, int level) =>
        TrackPaid("refinery_upgrade", SpendPending("refinery_upgrade", branch), Of("branch", branch), Of("level", level));

    /// <summary>
    /// A rig without an identity component, or with a null id in it, goes by the name of its node.
    /// </summary>
    private static string RigId(OilRigController rig) => rig.Node.Get<OilRigIdentity>()?.RigId ?? rig.Node.Name;

    private static string SiteType(DrillingSiteController site) => site.siteData?.siteTypeId ?? "";

    private static AnalyticsParam[] SiteParams(DrillingSiteController site) =>
        [Of("site_id", site.siteId), Of("site_type", SiteType(site))];
}
