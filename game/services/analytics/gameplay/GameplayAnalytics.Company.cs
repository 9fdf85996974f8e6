/*
 * Listens to the company, its staff and its buildings, reports what happens there and explains the
 * money that moved. ListenToCompany ties each event to a handler. Where the event carries no
 * price, the handler asks SpendPending for the payment and hands the result to TrackPaid; salaries
 * and passive income bring their amount along and go straight to Spend and Earn. Deliveries are
 * merely counted for the session summary.
 */
using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// The company, its staff and its buildings.
public sealed partial class GameplayAnalytics
{
    private void ListenToCompany()
    {
        // The managers are looked up at this moment. One that has no Instance yet gives a null
        // event, so what it raises later is not heard unless this runs again.
        WhileActive.Listen(CompanyRegistrationTrigger.OnRegistrationCompleted, HandleCompanyRegistered);
        WhileActive.Listen(CompanyManager.Instance?.OnCompanyRebranded, HandleCompanyRebranded);
        WhileActive.Listen(StaffManager.Instance?.OnStaffHired, HandleStaffHired);
        WhileActive.Listen(StaffManager.Instance?.OnStaffFired, HandleStaffFired);
        WhileActive.Listen(StaffManager.Instance?.OnDeliveryStarted, HandleDeliveryStarted);
        WhileActive.Listen(StaffManager.Instance?.OnSalariesPaid, HandleSalariesPaid);
        WhileActive.Listen(StaffManager.Instance?.OnPassiveIncomeReceived, HandlePassiveIncome);
        WhileActive.Listen(OfficeManager.Instance?.OnWorkplacePurchased, HandleWorkplacePurchased);
        WhileActive.Listen(ConstructionManager.Instance?.OnConstructionStarted, HandleConstructionStarted);
        WhileActive.Listen(ConstructionManager.Instance?.OnConstructionCompleted, HandleConstructionCompleted);
        WhileActive.Listen(BuildingLevelManager.Instance?.OnBuildingLevelChanged, HandleBuildingLevelChanged);
        WhileActive.Listen(BuildingLevelManager.Instance?.OnHouseLevelChanged, HandleHouseLevelChanged);
    }

    private static void HandleCompanyRegistered(CompanyData company)
    {
        TrackPaid("company_registered", SpendPending("company", null));
        AnalyticsManager.SetProperty("has_company", "true");
    }

    private static void HandleCompanyRebranded(CompanyData company) => SpendPending("company_rebrand", null);

    private static void HandleStaffHired(StaffData staff)
    {
        // One text serves as the item of the expense and as the event's parameter, so the two can
        // be matched in the reports.
        var type = $"{staff.staffType}";
        TrackPaid("staff_hire", SpendPending("staff_hire", type), Of("staff_type", type), Of("candidate_id", staff.candidateId));
        // The number is read from the manager anew rather than raised by one, so a missed event
        // can't make it drift.
        RefreshStaffCount();
    }

    private static void HandleStaffFired(StaffData staff, bool forNonPayment)
    {
        Track("staff_fire", Of("staff_type", $"{staff.staffType}"), Of("non_payment", forNonPayment));
        RefreshStaffCount();
    }

    private void HandleDeliveryStarted(StaffData driver, OilRigController rig, int barrels)
    {
        // Has no event of its own: the delivery shows up as a number in session_summary, and its
        // cost is explained by the line below.
        _summary.Deliveries++;
        SpendPending("delivery", null);
    }

    private static void HandleSalariesPaid(int total) => Spend("salary", null, Money, total);

    private static void HandlePassiveIncome(int amount) => Earn("passive_income", null, Money, amount);

    private static void HandleWorkplacePurchased(int totalSlots) => SpendPending("office_workplace", null);

    private static void HandleConstructionStarted(BuildingSlot slot, BuildingType type) =>
        TrackPaid("building_start", SpendPending("building", $"{type}"), Of("building", $"{type}"));

    /// <summary>
    /// No payment is looked for here, since HandleConstructionStarted has already asked for it when
    /// the work began.
    /// </summary>
    private static void HandleConstructionCompleted(BuildingSlot slot, BuildingType type) =>
        Track("building_built", Of("building", $"{type}"));

    private static void HandleBuildingLevelChanged(BuildingType type, int level) => TrackUpgrade($"{type}", level);

    private void HandleHouseLevelChanged(int level)
    {
        // Outside live play a change of the house level is neither reported nor matched with a
        // payment, unlike the levels of the other buildings, which pass unchecked.
        if (_live)
            TrackUpgrade("House", level);
    }

    /// <summary>
    /// The building's name is both the item paid for and the parameter, so a house that reaches
    /// level 3 gives "House" in both places and a level of 3.
    /// </summary>
    private static void TrackUpgrade(string building, int level) =>
        TrackPaid("building_upgrade", SpendPending("building_upgrade", building), Of("building", building), Of("level", level));

    private static void RefreshStaffCount() => SetProperty("staff", StaffManager.Instance?.AllStaff.Count);
}
