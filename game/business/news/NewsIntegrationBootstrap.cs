using static Quarnby.NewsCategory;
using static Quarnby.NewsImportance;

namespace Quarnby;

/// <summary>
/// Makes news of what happens in systems that don't know the feed. Contracts, port, market, research, the station and the
/// rivals' own deeds post for themselves. Sales, purchases and missions, of which there are many, are listed but never unread.
/// </summary>
public sealed partial class NewsIntegrationBootstrap : Component
{
    public int sellNewsMinAmount = 500;

    private bool _isListening;

    protected override void Activated()
    {
        var events = WhileActive;
        events.Listen(OilRefineryTerminal.OnSold, Sold);
        events.Listen(CarDealershipTerminal.OnVehiclePurchased, Bought);
        events.Listen(DrillingSiteController.OnRigBuilt, RigBuilt);
        events.Listen(CompanyRegistrationTrigger.OnRegistrationCompleted, Registered);
    }

    protected override void Frame()
    {
        // Only now: what the managers do while the save is applied is no news.
        if (!_isListening)
            ListenToManagers(WhileActive);
        if (NewsFeedManager.Instance is not { } feed)
            return;
        CatchUpOnMessages(feed);
        PostFinanceSummary();
        CheckCityRewards();
    }

    protected override void Deactivated() => _isListening = false;

    private void ListenToManagers(Subscriptions events)
    {
        _isListening = true;
        ListenToOilPrice(events);
        ListenToRanking(events);
        ListenToStaff(events);
        ListenToCity(events);
        ListenToChat(events);
        ListenToMail(events);
        events.Listen(MissionManager.Instance?.OnMissionCompleted, MissionDone);
        events.Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, Rebranded);
        events.Listen(ApartmentManager.Instance?.OnPurchaseResult, FlatBought);
    }

    private static NewsItem? Post(
        NewsCategory category,
        NewsImportance importance,
        string icon,
        string title,
        string body,
        string? sourceId = null
    ) => NewsFeedManager.Instance?.Post(category, importance, title, body, icon, sourceId: sourceId);

    private void Sold(int units, int money)
    {
        if (money >= sellNewsMinAmount)
            Post(Self, Low, "money", Loc.Get("news_self_sold_title", money), Loc.Get("news_self_sold_body", units));
    }

    private void Bought(VehicleData model, Node? vehicle)
    {
        var title = Loc.Get("news_self_vehicle_title", model.LocalizedName);
        var body = model.isTractor ? Loc.Get("dealer_tractor_capacity") : Loc.Get("news_self_vehicle_body", model.cargoCapacity);
        Post(Self, Low, "vehicle", title, body);
    }

    /// <summary>It pops up: nothing else tells who is elsewhere by then that the rig waits for him.</summary>
    private void RigBuilt(DrillingSiteController site, OilRigController rig)
    {
        var body = Loc.Get(rig.HasFuelForCycle ? "news_self_rig_ready_body" : "news_self_rig_built_body");
        Post(Self, High, "rig", Loc.Get("news_self_rig_built_title"), body);
    }

    private void Registered(CompanyData company)
    {
        var title = Loc.Get("news_self_company_registered_title", NameOf(company));
        Post(Self, High, "company", title, Loc.Get("news_self_company_registered_body", company.registrationNumber));
    }

    private void Rebranded(CompanyData company) =>
        Post(Self, Low, "company", Loc.Get("news_self_branding_title"), Loc.Get("news_self_branding_body", NameOf(company)));

    /// <summary>The player typed it, and the feed reads tags.</summary>
    private static string NameOf(CompanyData company) => company.companyName.Replace('<', '‹');

    private void MissionDone(MissionRuntime mission)
    {
        if (MissionManager.Instance is { IsRestoring: true } || mission.Data is not { } data)
            return;
        Post(Mission, Low, "mission", Loc.Get("news_mission_completed_title", Loc.Get(data.title)), Loc.Get("news_mission_completed_body"));
    }

    private void FlatBought(ApartmentPurchaseResult result, int unit)
    {
        if (result != ApartmentPurchaseResult.Success)
            return;
        var address = ApartmentManager.Instance?.Address ?? $"{unit}";
        var body = Loc.GetOr("news_apt_bought_body", "{0} — теперь ваша. Соседи найдут вас в списке жильцов", address);
        NewsFeedManager.Instance?.Post(Self, Low, Loc.GetOr("news_apt_bought_title", "Новоселье!"), body, "money", "#F2C23D");
    }
}
