using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

/// <summary>
/// The gate of the whole port, and its earlier form: parcels of materials for orders. Beside a <see cref="PortTradeManager"/>
/// it only unloads what older saves still have under way.
/// </summary>
public sealed partial class PortManager : Manager<PortManager>, ISaved<PortSaveData>
{
    public const int MaxSlots = 2;

    public List<PortOfferData> offerCatalog = [];
    public bool enableDebugLogs = true;

    private readonly PortDelivery?[] _deliveries = new PortDelivery?[MaxSlots];
    private bool _feePaid;
    private bool _secondSlotUnlocked;
    private bool _owesTimeAway;
    private float _tickTimer;

    public Signal OnStateChanged { get; } = new();

    public static bool IsLegacyUiReplaced => PortTradeManager.Instance is not null;
    public static bool IsV2SecondSlotUnlocked => PortTradeManager.Instance is { IsSecondImportSlotUnlocked: true };

    public bool IsPortUnlocked => SystemUnlockManager.IsGateOpen(SystemUnlockManager.Port);
    public bool IsFeePaid => _feePaid || OpenFeeMoney < 1;
    public int OpenFeeMoney => GameBalanceConfig.Instance.portOpenFeeMoney;
    public int SecondSlotGemsCost => GameBalanceConfig.Instance.portSecondSlotGemsCost;
    public bool SecondSlotUnlocked => _secondSlotUnlocked || IsV2SecondSlotUnlocked;
    public int SlotCount => SecondSlotUnlocked ? 2 : 1;
    public IReadOnlyList<PortOfferData> Offers => offerCatalog;

    private static string LockedText => Loc.GetOr("port_err_locked", "Порт ещё закрыт");

    protected override void Frame()
    {
        if (_owesTimeAway)
            AnnounceTimeAway();
        _tickTimer += Time.RealDelta;
        if (_tickTimer < 1)
            return;
        _tickTimer = 0;
        if (IsLegacyUiReplaced ? TryUnloadLeftovers() : TryAnnounceArrivals())
            Changed();
    }

    public bool TryPayFee([NotNullWhen(false)] out string? error)
    {
        error =
            !IsPortUnlocked ? LockedText
            : IsFeePaid ? Loc.GetOr("port_err_fee_paid", "Пошлина уже оплачена")
            : PlayerWallet.Instance?.TrySpendMoney(OpenFeeMoney) != true
                ? Loc.GetOr("gas_err_money", "Недостаточно денег (${0:N0})", OpenFeeMoney)
            : null;
        if (error is not null)
            return false;
        _feePaid = true;
        Note($"Пошлина оплачена: ${OpenFeeMoney}");
        PortTradeManager.PostNews(
            NewsImportance.High,
            Loc.GetOr("port_news_opened_title", "Порт открыт!"),
            Loc.GetOr("port_news_opened_body", "Теперь можно заказывать материалы за ордера. Ордера дают контракты заказчиков.")
        );
        Changed();
        return true;
    }

    public void RequestUnlockSecondSlot()
    {
        if (SecondSlotUnlocked)
            return;
        if (PortTradeManager.Instance is { } trade)
            trade.RequestUnlockSecondSlot();
        else if (HardCurrencyConfirmUI.Instance is not { } dialog)
            Log.Warning("[PortManager] HardCurrencyConfirmUI не найден!");
        else
            dialog.Show(
                Loc.GetOr("port_slot2_title", "Второй слот доставки"),
                Loc.GetOr("port_slot2_desc", "Два корабля смогут плыть одновременно."),
                SecondSlotGemsCost,
                UnlockSecondSlot,
                source: "port_slot2"
            );
    }

    public void NotifyChanged() => OnStateChanged.Raise();

    private void UnlockSecondSlot()
    {
        _secondSlotUnlocked = true;
        Changed();
    }

    private void Changed()
    {
        NotifyChanged();
        PortTradeManager.QuickSave();
    }

    private void Note(string message)
    {
        if (enableDebugLogs)
            Log.Info("[PortManager] " + message);
    }

    public void LoadFromSave(PortSaveData? record)
    {
        record ??= new();
        (_feePaid, _secondSlotUnlocked) = (record.feePaid, record.secondSlotUnlocked);
        Array.Clear(_deliveries);
        foreach (var saved in record.deliveries ?? [])
            if (saved is { slotIndex: >= 0 and < MaxSlots, remainingToClaim: > 0 })
                _deliveries[saved.slotIndex] = PortDelivery.From(saved);
        (_legacyRetryTimer, _owesTimeAway) = (0, true);
        NotifyChanged();
    }

    public PortSaveData GetSaveData() =>
        new()
        {
            feePaid = _feePaid,
            secondSlotUnlocked = _secondSlotUnlocked,
            deliveries = [.. _deliveries.Select(static (delivery, slot) => delivery?.ToRecord(slot)).OfType<PortDeliverySaveData>()],
        };
}
