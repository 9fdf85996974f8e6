/*
 * Keeps the player's own entry in the ranking up to date. FollowPlayer sets the listeners and
 * makes a first count. A change of money only raises a flag, which FollowMoney, meant to be called
 * every frame, turns into a recount at most once per NetWorthRecalcInterval; purchases and company
 * changes lead to a recount without that flag. All of them end in RecalculatePlayerNetWorth, which
 * tells listeners and ranks anew only if the sum has changed.
 */
namespace Quarnby;

// The player's own entry: its name, what it is worth, and when that is counted.
public sealed partial class LeaderboardManager
{
    private const long RigValue = 50_000,
        UnknownVehicleValue = 15_000;
    private const float VehicleValueShare = 0.7f,
        DeliverySeconds = 0.5f;

    /// <summary>
    /// Reused by each count to spare a new list; it means nothing between counts.
    /// </summary>
    private readonly List<Node> _vehicles = [];
    private bool _netWorthDirty;
    private float _netWorthRecalcTimer;

    /// <summary>What the player is called in the ranking: by his own name until he has a company.</summary>
    public string PlayerDisplayName =>
        RegisteredName ?? (SaveManager.Instance?.CurrentData?.playerName is { Length: > 0 } own ? own : Loc.Get("leaderboard_player"));

    private static string? RegisteredName => CompanyManager.Instance?.Data is { isRegistered: true } company ? company.companyName : null;

    /// <summary>For changes that come without a change of money, or that can't wait for it to be noticed.</summary>
    public void RecalculatePlayerNetWorth()
    {
        // Without an entry nothing is counted. An equal sum ends here too, so no event is raised
        // and no ranking done for it.
        if (PlayerData is not { } player || CalculatePlayerNetWorth() is var worth && worth == player.netWorth)
            return;
        // Stored before the event and the ranking, so that both find the new worth in the entry.
        player.netWorth = worth;
        OnNetWorthChanged.Raise(worth);
        UpdateRankings();
    }

    public void UpdatePlayerCompanyName(string name)
    {
        if (PlayerData is not { } player)
            return;
        player.companyName = name;
        SaveData();
    }

    private void CreatePlayerCompetitor()
    {
        PlayerData = new()
        {
            companyName = RegisteredName ?? CompanyData.DefaultName,
            ceoName = Loc.Get("leaderboard_player"),
            netWorth = CalculatePlayerNetWorth(),
            isPlayer = true,
        };
        _allCompetitors.Add(PlayerData);
        _lastPlayerLeague = PlayerData.league;
    }

    private void FollowPlayer()
    {
        Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
        Listen(CarDealershipTerminal.OnVehiclePurchased, Bought);
        Listen(CompanyManager.Instance?.OnCompanyRegistered, Named);
        Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, Named);
        // The stored entry may be that of an earlier game.
        PlayerData?.companyName = RegisteredName ?? CompanyData.DefaultName;
        // The listeners report later changes only, so what the player owns already is counted
        // here.
        RecalculatePlayerNetWorth();
    }

    private void MoneyChanged(int money) => _netWorthDirty = true;

    /// <summary>
    /// The half second gives the vehicle time to reach the garage. Counted at once, it could be
    /// missing from the sum although the money is gone.
    /// </summary>
    private void Bought(VehicleData model, Node? vehicle) => After(DeliverySeconds, RecalculatePlayerNetWorth);

    private void Named(CompanyData company)
    {
        UpdatePlayerCompanyName(company.companyName);
        RecalculatePlayerNetWorth();
    }

    private void FollowMoney()
    {
        // The timer runs on while nothing changes, so after a quiet spell the first change is
        // counted at the next call. A change that comes too soon keeps its flag and waits for the
        // rest of the interval.
        _netWorthRecalcTimer += Time.Delta;
        if (!_netWorthDirty || _netWorthRecalcTimer < NetWorthRecalcInterval)
            return;
        (_netWorthDirty, _netWorthRecalcTimer) = (false, 0);
        RecalculatePlayerNetWorth();
    }

    /// <summary>
    /// A manager that is missing adds nothing. Money of 20,000, two rigs and one vehicle priced at
    /// 40,000 make 20,000 + 100,000 + 28,000 = 148,000, before apartments and warehouses.
    /// </summary>
    private long CalculatePlayerNetWorth() =>
        (PlayerWallet.Instance?.Money ?? 0)
        + VehiclesValue()
        + (RigValue * OilRigController.All.Count)
        + (ApartmentManager.Instance?.NetWorthValue ?? 0)
        + WarehouseRentService.GetNetWorthValue();

    private long VehiclesValue()
    {
        _vehicles.Clear();
        GarageManager.Instance?.CopyVehiclesTo(_vehicles);
        // A vehicle without info or data counts at a flat value, one marked IsChips at nothing,
        // and any other at 70 percent of its price, cut to whole money.
        return _vehicles.Sum(static vehicle =>
            vehicle.Get<VehicleInfo>()?.Data switch
            {
                null => UnknownVehicleValue,
                { IsChips: true } => 0,
                { price: var price } => (long)(price * VehicleValueShare),
            }
        );
    }
}
