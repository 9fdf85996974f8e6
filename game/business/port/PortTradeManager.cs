namespace Quarnby;

/// <summary>
/// The port's trade: exports earn money and count voyages, the voyages open further goods, and imports bring what the city
/// orders. All ships keep real time, so they arrive also while the game is closed.
/// </summary>
public sealed partial class PortTradeManager : Manager<PortTradeManager>, ISaved<PortTradeSaveData>
{
    private const float SaveDelaySeconds = 3;

    public ExportGoodData[] exportCatalog = [];
    public TradeGoodData[] importCatalog = [];
    public TradeGoodData[] localGoods = [];
    public bool enableDebugLogs = true;

    private bool _isInitialized;
    private bool _owesTimeAway;
    private float _tickTimer;

    public Signal OnStateChanged { get; } = new();

    /// <summary>With the new count of voyages; also for one that ended while the game was closed.</summary>
    public Signal<int> OnTripCompleted { get; } = new();

    /// <summary>Only during play.</summary>
    public Signal<TradeGoodData> OnImportArrived { get; } = new();

    /// <summary>The good, its units and the payout.</summary>
    public Signal<ExportGoodData, int, int> OnShipSent { get; } = new();

    /// <summary>The good and the payout; only during play.</summary>
    public Signal<ResourceType, int> OnShipReturned { get; } = new();

    /// <summary>The good, the orders spent, and whether it is for the reserve.</summary>
    public Signal<TradeGoodData, int, bool> OnImportOrdered { get; } = new();

    public static GameBalanceConfig Cfg => GameBalanceConfig.Instance;

    public bool IsTradeAvailable => PortManager.Instance is { IsPortUnlocked: true, IsFeePaid: true };
    public int ExportTrips { get; private set; }
    public IReadOnlyList<ExportGoodData> ExportCatalog => exportCatalog;
    public IReadOnlyList<TradeGoodData> ImportCatalog => importCatalog;
    public IReadOnlyList<TradeGoodData> LocalCatalog => localGoods;

    private bool IsOpenForTrade => _isInitialized && IsTradeAvailable;
    private bool IsAnythingUnderWay => IsTankerBusy || AnyImportSlotBusy();
    private IEnumerable<PortGoodData> Ladder => exportCatalog.Concat<PortGoodData>(importCatalog);
    private static string UnavailableText => Loc.GetOr("trade_err_generic", "Недоступно");

    protected override void Started()
    {
        if (!_isInitialized)
            LoadFromSave(SaveManager.Instance?.CurrentData?.portTrade);
    }

    protected override void Frame()
    {
        if (_owesTimeAway)
            SettleTimeAway();
        _tickTimer += Time.RealDelta;
        if (_tickTimer < 1)
            return;
        _tickTimer = 0;
        Tick(postNews: true);
    }

    public static string ResourceName(ResourceType type) => ResourceWarehouse.NameOf(type);

    /// <summary>The count of voyages that opens the next good, or 0; <paramref name="previous"/> opened the last one.</summary>
    public int GetNextUnlockTrips(out int previous)
    {
        previous = Ladder.Where(IsUnlocked).MaxBy(static good => good.requiredExportTrips)?.requiredExportTrips ?? 0;
        return NextLocked(Ladder)?.requiredExportTrips ?? 0;
    }

    /// <summary>Brings in the ships that are due.</summary>
    public void Tick(bool postNews)
    {
        var hasChanged = TryEndVoyage(postNews);
        foreach (var slot in _importSlots)
            hasChanged |= TryLandImport(slot, postNews);
        if (hasChanged)
            Changed();
    }

    public void AnnounceUnlocksAt(int trips, bool postNews)
    {
        if (!postNews || trips < 1)
            return;
        foreach (var good in exportCatalog.Where(good => good.requiredExportTrips == trips))
        {
            var name = ResourceName(good.resourceType);
            PostNews(
                NewsImportance.High,
                Loc.GetOr("trade_news_export_unlock_title", "Новый экспорт: {0}", name),
                Loc.GetOr("trade_news_export_unlock_body", "{0} теперь принимает {1} — цена выше рынка.", good.CountryName, name)
            );
        }
        foreach (var good in importCatalog.Where(good => good.requiredExportTrips == trips))
        {
            PostNews(
                NewsImportance.High,
                Loc.GetOr("trade_news_import_unlock_title", "Новый товар: {0}", good.LocalizedName),
                Loc.GetOr(
                    "trade_news_import_unlock_body",
                    "Мэрия начнёт заказывать новый товар: {0}. Принимайте заказы в мэрии.",
                    good.LocalizedName
                )
            );
        }
    }

    public void NotifyChanged() => OnStateChanged.Raise();

    /// <summary>Within a few seconds, unlike the save manager's.</summary>
    public static void QuickSave() => SaveManager.Instance?.RequestDeferredSave(SaveDelaySeconds);

    public static void PostNews(NewsImportance importance, string title, string body) =>
        NewsFeedManager.Instance?.Post(NewsCategory.Self, importance, title, body, "money");

    private bool IsUnlocked(PortGoodData? good) => good is not null && ExportTrips >= good.requiredExportTrips;

    private T? NextLocked<T>(IEnumerable<T> goods)
        where T : PortGoodData => goods.Where(good => !IsUnlocked(good)).MinBy(static good => good.requiredExportTrips);

    private static T? FindByType<T>(T[] goods, ResourceType type)
        where T : PortGoodData
    {
        foreach (var good in goods)
            if (good.resourceType == type)
                return good;
        return null;
    }

    private void SettleTimeAway()
    {
        _owesTimeAway = false;
        var wasUnderWay = IsAnythingUnderWay;
        Tick(postNews: false);
        if (wasUnderWay && !IsAnythingUnderWay)
            PostNews(
                NewsImportance.Normal,
                Loc.GetOr("trade_news_offline_title", "Порт за время отсутствия"),
                Loc.GetOr("trade_news_offline_body", "Рейсы и доставки завершены — загляните в порт.")
            );
    }

    private void Changed()
    {
        NotifyChanged();
        QuickSave();
    }

    /// <summary>What the player has just done here becomes the task on the HUD.</summary>
    private void ChangedByPlayer()
    {
        HudTaskFocus.Unpin();
        Changed();
    }

    private void Note(string message)
    {
        if (enableDebugLogs)
            Log.Info("[PortTrade] " + message);
    }
}
