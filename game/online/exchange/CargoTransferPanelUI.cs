/*
 * Lets the player choose how many packs of each kind to send, within what the own vehicle has and
 * the receiver's has room for. Show reads that room from the party, builds the rows and then the
 * totals; each later change runs through Step, which clamps it and calls ShowChoice. OnSendClicked
 * hands the choice to CargoTransferManager and closes the window.
 */
namespace Quarnby;

/// <summary>Chooses the packs that go from an own vehicle to another player's, and sends the offer.</summary>
public sealed partial class CargoTransferPanelUI : WindowPanel<CargoTransferPanelUI>
{
    /// <summary>
    /// Stands for a free space that the party cannot tell. It must differ from 0, which means a
    /// full vehicle.
    /// </summary>
    private const int Unknown = -1;

    public Label subtitleText = null!;
    public Label hintText = null!;
    public RowList<CargoTransferRowUI> rows = null!;
    public Button sendButton = null!;
    public Label sendLabel = null!;

    /// <summary>One for each place of the receiver's vehicle.</summary>
    public RowList<Image>? pips;

    private readonly Dictionary<ResourceType, int> _countScratch = [];
    private int _targetActor;
    private string _targetNick = "";
    private VehicleCargo? _fromCargo;
    private int _freeAtTarget = Unknown;
    private int _targetCapacity;
    private AmountKeys? _amountKeys;

    public Label titleText => window.title;

    private int TotalChosen => rows.Sum(static row => row.Chosen);

    protected override void Prepare() => Listen(sendButton.Clicked, OnSendClicked);

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        // The vehicle can go away while the window is open, and then there is nothing left to send
        // from.
        if (_fromCargo.Live is null)
            Close();
        else if (Interface.Selected?.Node.GetInParents<CargoTransferRowUI>() is { } row)
            GiveAmountKeysTo(row);
    }

    public static void Open(int targetActor, string? targetNick, VehicleCargo? fromCargo)
    {
        if (fromCargo.Live is { } cargo)
            Ensure()?.Show(targetActor, targetNick, cargo);
    }

    public void Show(int targetActor, string? targetNick, VehicleCargo fromCargo)
    {
        (_targetActor, _targetNick, _fromCargo) = (targetActor, targetNick ?? "", fromCargo);
        // The free space is held at 0 or above: 9 packs in a vehicle for 8 would otherwise give
        // -1, which reads as Unknown.
        var party = PartyManager.Instance;
        (_freeAtTarget, _targetCapacity) =
            party is not null && party.TryGetActorCargo(targetActor, out var packs, out var capacity)
                ? (Math.Max(0, capacity - packs), capacity)
                : (Unknown, 0);
        ShowWindow();
        ShowTexts(isMember: party?.IsMember(targetActor) == true);
        // The order matters: ShowChoice adds up the rows, and StartKeysAt asks whether ShowChoice
        // has left the send button usable.
        RebuildRows(fromCargo);
        ShowChoice();
        StartKeysAt(sendButton.IsInteractable ? sendButton : null);
    }

    private void ShowTexts(bool isMember)
    {
        titleText.Text = Loc.GetOr("mp_transfer_title", "Перегрузить: {0}", _targetNick);
        subtitleText.Text =
            _freeAtTarget == Unknown
                ? Loc.GetOr("mp_transfer_free_unknown", "сколько влезет — решит его кузов")
                : Loc.GetOr("mp_transfer_free", "в его кузове свободно {0}", _freeAtTarget);
        hintText.Text = isMember
            ? Loc.GetOr("mp_transfer_hint_party", "В пати — без подтверждения. Паки уходят из кузова сразу, непринятое вернётся.")
            : Loc.GetOr(
                "mp_transfer_hint_stranger",
                "Получатель увидит запрос и решит сам. Паки уходят из кузова сразу, непринятое вернётся."
            );
    }

    private void RebuildRows(VehicleCargo cargo)
    {
        cargo.GetPackCounts(_countScratch);
        rows.Show(_countScratch, (row, count) => row.Show(count.Key, count.Value, Step));
        if (rows.Count == 0)
            return;
        // The first kind starts with as many packs as fit, so the offer can often be sent without
        // any further choice.
        rows[0].Choose(ClampChoice(rows[0], rows[0].Have));
        GiveAmountKeysTo(rows[0]);
    }

    /// <summary>
    /// One AmountKeys serves all rows. It is made at the first need and afterwards only aimed at
    /// another row's buttons.
    /// </summary>
    private void GiveAmountKeysTo(CargoTransferRowUI row)
    {
        _amountKeys ??= panelRoot.Add<AmountKeys>(keys => (keys.less, keys.more) = (row.minusButton, row.plusButton));
        (_amountKeys.less, _amountKeys.more) = (row.minusButton, row.plusButton);
    }

    /// <summary>
    /// Limits a row's amount to its own stock and to the room that the other rows leave. With 5
    /// free and 4 chosen, 1 of them in this row, the others use 3, so asking for 3 here gives 2.
    /// With the room unknown, only the stock limits it.
    /// </summary>
    private int ClampChoice(CargoTransferRowUI row, int value)
    {
        var room = _freeAtTarget == Unknown ? row.Have : Math.Max(0, _freeAtTarget - (TotalChosen - row.Chosen));
        return Math.Clamp(value, 0, Math.Min(row.Have, room));
    }

    private void Step(CargoTransferRowUI row, int delta)
    {
        row.Choose(ClampChoice(row, row.Chosen + delta));
        GiveAmountKeysTo(row);
        ShowChoice();
    }

    private void ShowChoice()
    {
        var total = TotalChosen;
        sendLabel.Text =
            total == 0 ? Loc.GetOr("mp_transfer_send", "Передать") : Loc.GetOr("mp_transfer_send_n", "Передать · {0} шт.", total);
        // Sending stays barred while an earlier transfer waits for its answer, as the manager
        // takes one at a time.
        sendButton.IsInteractable = total > 0 && CargoTransferManager.Instance is { HasPendingTransfer: false };
        // With 8 places and 3 free, taken is 5; if 2 are chosen, places 0 to 4 show as filled, 5
        // and 6 as chosen and 7 as empty. When the room is unknown the capacity is 0, so no pips
        // are shown.
        var taken = _targetCapacity - _freeAtTarget;
        pips?.Show(
            Enumerable.Range(0, _targetCapacity),
            (pip, place) =>
                pip.Color =
                    place < taken ? Theme.Text2
                    : place < taken + total ? Theme.Progress
                    : Theme.BarTrack
        );
    }

    private void OnSendClicked()
    {
        var pairs = PackPairs.Write(rows.Select(static row => (row.Type, row.Chosen)));
        if (CargoTransferManager.Instance is not { } transfers || _fromCargo.Live is not { } cargo || pairs.Length == 0)
            return;
        if (!transfers.RequestTransfer(_targetActor, _targetNick, cargo, pairs, out var error))
            CargoTransferManager.Toast(error);
        // The window closes after a refusal too; its reason, if there is one, goes to the toast.
        Close();
    }
}
