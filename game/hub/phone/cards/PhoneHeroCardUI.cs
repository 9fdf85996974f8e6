using static System.FormattableString;

namespace Quarnby;

/// <summary>The figures on one of the phone's four large tiles. A kind leaves out the parts that it doesn't use.</summary>
public sealed class PhoneHeroCardUI : Widget
{
    public enum CardKind
    {
        Passport = 0,
        Warehouse = 1,
        Manager = 2,
        Missions = 3,
    }

    public CardKind kind;
    public Label? subtitleText,
        stat1ValueText,
        stat2ValueText;
    public Image? fillImage;

    protected override void Activated()
    {
        ListenToSource(WhileActive);
        Refresh();
    }

    public void Refresh()
    {
        switch (kind)
        {
            case CardKind.Passport:
                subtitleText.Show(PhoneCompanyCardUI.CompanyName);
                stat1ValueText.Show(Invariant($"{PlayerLifetimeStats.Instance?.GetValue(WorldStatKind.OilExtracted) ?? 0:N0}"));
                stat2ValueText.Show(Invariant($"${PlayerWallet.Instance?.LifetimeEarned ?? 0:N0}"));
                break;
            case CardKind.Warehouse:
                var warehouse = ResourceWarehouse.Instance;
                stat1ValueText.Show(Invariant($"{warehouse?.TotalAmount ?? 0:N0} / {warehouse?.Capacity ?? 0:N0}"));
                fillImage?.FillAmount = warehouse?.FillPercent ?? 0;
                break;
            case CardKind.Manager:
                var rigs = OilRigController.All.Count;
                stat1ValueText.Show($"{StaffManager.Instance?.AllStaff.Count ?? 0}");
                stat2ValueText.Show($"{rigs} / {OilRigLimitManager.Instance?.MaxRigCount ?? rigs}");
                break;
            case CardKind.Missions:
                ShowNext(MissionManager.Instance?.NextMission);
                break;
        }
    }

    /// <summary>Over a hundred missions count at once; the player works on this one.</summary>
    private void ShowNext(MissionRuntime? mission)
    {
        subtitleText.Show(mission is null ? "" : Loc.Get(mission.Data.title));
        stat1ValueText.Show(mission?.ProgressText ?? "");
        fillImage?.FillAmount = mission?.Progress01 ?? 0;
        fillImage?.Node.Parent!.IsActive = mission is not null;
    }

    private void Refresh<T>(T news) => Refresh();

    private void Refresh(int total, int capacity) => Refresh();

    private void ListenToSource(Subscriptions events)
    {
        switch (kind)
        {
            case CardKind.Passport:
                events.Listen(PlayerWallet.Instance?.OnMoneyChanged, Refresh);
                events.Listen(CompanyManager.Instance?.OnCompanyRegistered, Refresh);
                break;
            case CardKind.Warehouse:
                events.Listen(ResourceWarehouse.Instance?.OnTotalChanged, Refresh);
                events.Listen(ResourceWarehouse.Instance?.OnCapacityChanged, Refresh);
                break;
            case CardKind.Manager:
                events.Listen(StaffManager.Instance?.OnStaffListChanged, Refresh);
                break;
            case CardKind.Missions:
                events.Listen(MissionManager.Instance?.OnMissionListChanged, Refresh);
                events.Listen(MissionManager.Instance?.OnTrackedMissionChanged, Refresh);
                break;
        }
    }
}
