using System.Globalization;

namespace Quarnby;

/// <summary>
/// The one place where chips pass between the wallet and the tables: staked, settled, credited, or refunded unplayed. What is
/// under way stands in the save document beside the wallet, so that the next load can make good a crash between two steps.
/// </summary>
public sealed partial class CasinoManager : Manager<CasinoManager>
{
    public bool enableDebugLogs = true;

    private CasinoSaveData? _fallbackData;
    private SaveData? _recoveredFor;

    public enum StakeResult
    {
        Ok = 0,
        Disabled = 1,
        NoWallet = 2,
        BelowMin = 3,
        RoundLimit = 4,
        NoChips = 5,
    }

    public Signal OnChanged { get; } = new();

    /// <summary>With the stake, and with all that comes back of it.</summary>
    public static Signal<int, int> OnRoundSettled { get; } = new();

    public static GameBalanceConfig Config => GameBalanceConfig.Instance;
    public static string ClosedText => Loc.GetOr("casino_closed", "Казино закрыто");

    public bool Enabled => Config.casinoEnabled;
    public int MinPlayerLevel => Math.Max(1, Config.casinoMinPlayerLevel);
    public int[]? ChipValues => Config.casinoChipDenominations;
    public int MinBet => ChipValues is [var first, ..] ? Math.Max(1, first) : 1;
    public int MaxInsideBet => Math.Max(1, Config.casinoMaxInsideChips);
    public int MaxOutsideBet => Math.Max(1, Config.casinoMaxOutsideChips);
    public int MaxRoundBet => Math.Max(1, Config.casinoMaxRoundChips);
    public int Chips => PlayerWallet.Instance?.Chips ?? 0;
    public int StakeOnTable => Data.stakeOnTable;
    public int PendingPayout => Data.pendingPayout;
    public CasinoSaveData Stats => Data;
    public CasinoSaveData Data => SaveManager.Instance?.CurrentData is { } data ? data.casino ??= new() : _fallbackData ??= new();

    private bool HasLevel => (PlayerLevelSystem.Instance?.Level ?? 1) >= MinPlayerLevel;

    protected override void Started()
    {
        Listen(SaveManager.Instance?.OnAfterLoad, RecoverAfterLoad);
        Listen(ApartmentInteriorLoader.Instance?.OnExited, HandleExited);
        RecoverAfterLoad(SaveManager.Instance?.CurrentData);
    }

    public static string FormatChips(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    public static int Capped(long chips) => (int)Math.Clamp(chips, int.MinValue, int.MaxValue);

    public bool CanEnter(out string? reason)
    {
        reason =
            !Enabled ? ClosedText
            : !HasLevel ? Loc.GetOr("casino_level_locked_fmt", "Казино открывается с {0} уровня", MinPlayerLevel)
            : null;
        return reason is null;
    }

    public bool Enter(CasinoZone? zone)
    {
        if (zone.Live is null)
            return false;
        if (!CanEnter(out var reason))
        {
            Tell(reason);
            return false;
        }
        if (ApartmentInteriorLoader.Instance is not { } loader)
        {
            Log.Warning("[Casino] Нет ApartmentInteriorLoader — в казино не войти.");
            return false;
        }
        if (!loader.EnterCasino(zone))
            return false;
        Data.visits++;
        OnChanged.Raise();
        return true;
    }

    /// <param name="roundTotalAfter">All that the player would have on that table, with this amount.</param>
    public StakeResult CanStake(int amount, int roundTotalAfter) =>
        !Enabled ? StakeResult.Disabled
        : PlayerWallet.Instance is null ? StakeResult.NoWallet
        : amount < MinBet ? StakeResult.BelowMin
        : roundTotalAfter > MaxRoundBet ? StakeResult.RoundLimit
        : Chips < amount ? StakeResult.NoChips
        : StakeResult.Ok;

    public StakeResult TryStake(int amount, int roundTotalAfter)
    {
        if (CanStake(amount, roundTotalAfter) is not StakeResult.Ok and var refusal)
            return refusal;
        if (!PlayerWallet.Instance!.TrySpendChips(amount))
            return StakeResult.NoChips;
        Data.stakeOnTable += amount;
        OnChanged.Raise();
        return StakeResult.Ok;
    }

    /// <summary>Stakes the amount, and answers with none; or with why it can't be staked.</summary>
    public static string? StakeOrDeny(int amount, int onTableBefore) =>
        Instance is not { } casino ? ClosedText
        : casino.TryStake(amount, Capped((long)onTableBefore + amount)) is not StakeResult.Ok and var refusal ? casino.DenyText(refusal)
        : null;

    public string DenyText(StakeResult result) =>
        result switch
        {
            StakeResult.Ok => "",
            StakeResult.Disabled => ClosedText,
            StakeResult.BelowMin => Loc.GetOr("casino_deny_min_fmt", "Минимальная ставка {0}", FormatChips(MinBet)),
            StakeResult.RoundLimit => Loc.GetOr("casino_deny_round_fmt", "Лимит стола: {0} за раунд", FormatChips(MaxRoundBet)),
            StakeResult.NoChips when GiftWaitsForClock => Loc.Get("casino_sign_offline"),
            _ => Loc.GetOr("casino_deny_chips", "Не хватает фишек — новые выдаются каждый день"),
        };

    /// <summary>The round is decided, and saved so at once. The payout, stake included, waits for <see cref="CreditPending"/>.</summary>
    public void SettleRound(string? game, int stake, int payout)
    {
        if (stake < 1 && payout < 1)
            return;
        if (stake > StakeOnTable)
            Log.Warning($"[Casino] SettleRound: stake {stake} > stakeOnTable {StakeOnTable}");
        payout = Math.Max(payout, 0);
        Book(Data, stake, payout);
        // Before the save, which then holds the lifetime counter too.
        OnRoundSettled.Raise(stake, payout);
        SaveManager.Instance?.Save();
        AnalyticsManager.Instance?.LogCustomEvent(
            "casino_round",
            AnalyticsParam.Of("game", game ?? ""),
            AnalyticsParam.Of("stake", stake),
            AnalyticsParam.Of("payout", payout)
        );
        OnChanged.Raise();
    }

    /// <returns>What went into the wallet.</returns>
    public int CreditPending()
    {
        var amount = PendingPayout;
        if (amount <= 0 || PlayerWallet.Instance is not { } wallet)
            return 0;
        Data.pendingPayout = 0;
        wallet.AddChips(amount);
        SaveManager.Instance?.RequestDeferredSave(2);
        OnChanged.Raise();
        return amount;
    }

    public void RefundStake(int amount)
    {
        var refund = Math.Min(amount, StakeOnTable);
        if (amount > StakeOnTable)
            Log.Warning($"[Casino] RefundStake {amount} > stakeOnTable {StakeOnTable} — возвращаю {refund}");
        if (refund < 1 || PlayerWallet.Instance is not { } wallet)
            return;
        Data.stakeOnTable -= refund;
        wallet.AddChips(refund);
        OnChanged.Raise();
    }

    public void FlushAll(string why)
    {
        if (StakeOnTable < 1 && PendingPayout < 1)
            return;
        if (enableDebugLogs)
            Log.Info($"[Casino] Касса обнулена ({why}): на столе {StakeOnTable}, к зачислению {PendingPayout}");
        RefundStake(StakeOnTable);
        CreditPending();
        SaveManager.Instance?.RequestDeferredSave(1);
    }

    /// <summary>Gives back what the last run left on a table or unpaid, once for each document.</summary>
    public void RecoverAfterLoad(SaveData? data)
    {
        if (data is null || data == _recoveredFor || PlayerWallet.Instance is not { } wallet)
            return;
        _recoveredFor = data;
        var record = data.casino ??= new();
        var (stake, pending) = (Math.Max(0, record.stakeOnTable), Math.Max(0, record.pendingPayout));
        (record.stakeOnTable, record.pendingPayout) = (0, 0);
        if (stake == 0 && pending == 0)
            return;
        wallet.AddChips(Capped((long)stake + pending));
        SaveManager.Instance?.RequestDeferredSave(1);
        HudHintToastUI.Instance?.ShowNext(
            pending > 0
                ? Loc.GetOr("casino_recover_payout_fmt", "Казино: выигрыш зачислен. Фишки: +{0}", FormatChips(pending))
                : Loc.GetOr("casino_recover_refund_fmt", "Казино: ставки возвращены. Фишки: +{0}", FormatChips(stake))
        );
        OnChanged.Raise();
    }

    internal static void Tell(string? text) => HudHintToastUI.Instance?.Show(text);

    private static void Book(CasinoSaveData record, int stake, int payout)
    {
        record.totalWagered += stake;
        record.totalPaid += payout;
        record.stakeOnTable -= Math.Min(Math.Max(stake, 0), record.stakeOnTable);
        record.pendingPayout = Capped((long)record.pendingPayout + payout);
        record.roundsPlayed++;
        if (payout <= stake)
            return;
        record.roundsWon++;
        record.biggestWin = Math.Max(record.biggestWin, payout - stake);
    }

    private void HandleExited()
    {
        if (!CasinoSession.IsInside)
            FlushAll("выход из казино");
    }
}
