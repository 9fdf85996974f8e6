namespace Quarnby;

// The one main button, whose meaning follows the situation, and the two beside it.
public sealed partial class ContractDialogPanelUI
{
    private static readonly Color DangerColor = new(0.9f, 0.53f, 0.49f, 1);

    private enum ActionMode
    {
        None,
        Accept,
        AcceptPhone,
        GoToNpc,
        NoSlot,
        Deliver,
        Go,
        Blocked,
    }

    private enum GoTarget
    {
        None,
        Warehouse,
        Rig,
        Npc,
        Factory,
        Elsewhere,
    }

    public Button actionButton = null!;
    public Label actionLabel = null!;
    public Button trackButton = null!;
    public Label trackLabel = null!;
    public Button abandonButton = null!;
    public Label abandonLabel = null!;

    /// <summary>The main button while it is about an offer; the guide points at it.</summary>
    public Button? AcceptButtonRef =>
        _actionMode is ActionMode.Accept or ActionMode.AcceptPhone or ActionMode.GoToNpc or ActionMode.NoSlot ? actionButton : null;
    public Button? TurnInButtonRef => _actionMode == ActionMode.Deliver ? actionButton : null;

    private readonly SecondTap _abandon = new();
    private ActionMode _actionMode;
    private GoTarget _goTarget;

    /// <summary>The one that the HUD's card leads to, if it does.</summary>
    private Node? _goPlace;

    private static string TrackedText => Loc.GetOr("contract3_msg_tracked", "Контракт отмечен на карте");

    private static string LabelOf(GoTarget target) =>
        target switch
        {
            GoTarget.Warehouse => Loc.GetOr("contract3_btn_go_warehouse", "К складу"),
            GoTarget.Rig => Loc.GetOr("contract3_btn_go_rig", "К вышке"),
            GoTarget.Factory => Loc.GetOr("port_disp_to_factory_btn", "К минизаводу"),
            GoTarget.Elsewhere => Loc.Get("mgmt_show_on_map"),
            _ => Loc.GetOr("contract3_btn_to_npc", "К заказчику"),
        };

    private void SetAction(ActionMode mode, string label)
    {
        (_actionMode, actionLabel.Text) = (mode, label);
        actionButton.IsInteractable = mode != ActionMode.Blocked;
        actionButton.IsReady = mode is not (ActionMode.NoSlot or ActionMode.Blocked);
    }

    private void OnActionClicked()
    {
        if (ContractManager.Instance is not { } contracts)
            return;
        if (_actionMode == ActionMode.Deliver)
            OnTurnInClicked(contracts);
        else if (_actionMode == ActionMode.Go)
            Go(_goTarget);
        else if (AcceptButtonRef is not null && !IsBarredByGuide(_selectedContractId))
            OnAcceptClicked(contracts);
    }

    private void OnAcceptClicked(ContractManager contracts)
    {
        if (_actionMode == ActionMode.GoToNpc)
            Go(GoTarget.Npc);
        else if (!contracts.TryAcceptOffer(_selectedNpcId, _selectedContractId, _actionMode == ActionMode.AcceptPhone, out var error))
            ShowMessage(error, isError: true);
        else if (FtueGates.AutoCloseContractDialog)
            Close();
        else
            Report(
                // Else the map leads to the goods first.
                contracts.GetNpc(_selectedNpcId)?.Active
                    is { } taken
                && ContractBoardUtil.OwnVehicleCargo() is { } cargo
                && ContractManager.HasCargoFor(cargo, taken)
                    ? Loc.GetOr("contract3_msg_accepted", "Задание принято — заказчик отмечен на карте")
                    : TrackedText
            );
    }

    private void OnTurnInClicked(ContractManager contracts)
    {
        if (!contracts.TryDeliver(_selectedNpcId, out var units, out var error))
        {
            ShowMessage(error, isError: true);
            return;
        }
        claimEffect.IsActive = false;
        claimEffect.IsActive = true;
        if (contracts.GetNpc(_selectedNpcId) is { HasActiveContract: true })
            Report(Loc.GetOr("contract_state_delivered", "Передано: {0}. Возвращайтесь с остальным!", units));
        else if (FtueGates.AutoCloseContractDialog)
            Close();
        else
            Report(Loc.GetOr("contract_state_claimed", "Награда получена!"));
    }

    private void Go(GoTarget target)
    {
        var place =
            _goPlace.Live
            ?? target switch
            {
                GoTarget.Warehouse => ContractBoardUtil.FindWarehouseZone(),
                GoTarget.Rig => ContractDeliveryTask.FindRigForOil(),
                GoTarget.Factory => ContractBoardUtil.FindFactory(),
                _ => ContractNPC.FindByNpcId(_selectedNpcId)?.Node,
            };
        if (ContractBoardUtil.MarkOnMap(place))
            Close();
        else
            ShowMessage(Loc.GetOr("contract3_err_no_target", "Не нашёл точку на карте"), isError: true);
    }

    private void OnTrackClicked()
    {
        if (ContractManager.Instance is not { } contracts || contracts.GetNpc(_selectedNpcId)?.Active is not { } contract)
            return;
        Report(
            ContractBoardUtil.ToggleTracking(contracts, contract)
                ? TrackedText
                : Loc.GetOr("contract3_msg_untracked", "Контракт убран с карты")
        );
    }

    private void OnAbandonClicked()
    {
        MarkDirty();
        if (ContractManager.Instance is not { } contracts || contracts.GetNpc(_selectedNpcId)?.Active is not { } contract)
            return;
        if (_abandon.Tap() && ContractBoardUtil.Abandon(contracts, contract))
            Report(Loc.GetOr("contract3_msg_abandoned", "Вы отказались от контракта — задание снова у заказчика"));
    }

    /// <summary>After something was done, which may have taken away the button that did it.</summary>
    private void Report(string text)
    {
        var pressed = Interface.Selected;
        RefreshAll();
        if (pressed is { IsUsable: false })
            SelectMainControl();
        ShowMessage(text);
    }
}
