namespace Quarnby;

/// <summary>A parking spot in the window's older layout: its vehicle with what can be done with it, or how to get the spot.</summary>
[Unplaced("The garage window has the layout with cards.")]
public sealed class GarageSlotRowUI : Component
{
    private const float KitButtonGap = 6;

    public Label? slotNumberText;
    public Node? occupiedRoot,
        freeRoot,
        buyRoot,
        lockedRoot;
    public Image? vehicleIcon;
    public Label? vehicleNameText,
        conditionText,
        driverText;
    public Button? sellButton,
        repairButton,
        repairKitButton;
    public Label? sellButtonText,
        repairButtonText,
        repairKitText;
    public RewardedButtonUI? adRepairButton;
    public Label? freeLabelText,
        lockedLabelText;
    public Button? buyButton,
        buyGemsButton;
    public Label? buyButtonText,
        buyResourcesText,
        buyRequirementText,
        buyGemsButtonText;
    public Color conditionOkColor = new(0.18f, 0.16f, 0.13f),
        conditionWarnColor = new(0.75f, 0.6f, 0.15f),
        conditionBadColor = new(0.8f, 0.3f, 0.25f);

    private GaragePanelUI? _panel;
    private int _spotIndex;
    private Node? _vehicle;

    public void Setup(GaragePanelUI panel, int spotIndex)
    {
        (_panel, _spotIndex) = (panel, spotIndex);
        slotNumberText.Live?.Text = $"P{spotIndex + 1}";
        EnsureRepairKitButton();
        Listen(sellButton.Live?.Clicked, () => Ask(static (p, v) => p.RequestSell(v)));
        Listen(repairButton.Live?.Clicked, () => Ask(static (p, v) => p.RequestRepair(v)));
        Listen(repairKitButton.Live?.Clicked, () => Ask(static (p, v) => p.RequestKitRepair(v)));
        Listen(buyButton.Live?.Clicked, panel.RequestBuySlot);
        Listen(buyGemsButton.Live?.Clicked, panel.RequestBuySlotWithGems);
        adRepairButton.Live?.Bind(() => Ask(static (p, v) => p.RequestAdRepair(v)), null);
        Refresh();
    }

    public void Refresh()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        _vehicle = garage.GetVehicleAtSpot(_spotIndex);
        var state = garage.GetSpotState(_spotIndex);
        GarageElements.ShowOne(state, occupiedRoot, freeRoot, buyRoot, lockedRoot);
        if (state != GarageSpotState.Occupied)
            adRepairButton.Live?.SetHostVisible(false);
        switch (state)
        {
            case GarageSpotState.Occupied:
                RefreshOccupied(garage, _vehicle!);
                break;
            case GarageSpotState.Free:
                freeLabelText.Live?.Text = Loc.GetOr("garage_slot_free", "Свободно");
                break;
            case GarageSpotState.Buyable:
                RefreshBuyable(garage);
                break;
            default:
                lockedLabelText.Live?.Text = Loc.GetOr("garage_slot_locked", "Заблокировано");
                break;
        }
    }

    private void Ask(Action<GaragePanelUI, Node> request)
    {
        if (_panel.Live is { } panel && _vehicle.Live is { } vehicle)
            request(panel, vehicle);
    }

    /// <summary>Older layouts have no button for kits: it is made like the one beside.</summary>
    private void EnsureRepairKitButton()
    {
        if (repairKitButton is not null || repairButton.Live is not { Node: { Parent: { } parent } original })
            return;
        var copy = original.Copy(parent);
        copy.Name = "RepairKitButton";
        copy.SiblingIndex = original.SiblingIndex + 1;
        repairKitButton = copy.Get<Button>();
        repairKitText = copy.GetInChildren<Label>(evenInactive: true);
        if (parent.Get<Layout>() is null)
            copy.Rect.Position = original.Rect.Position - new Vector2(0, original.Rect.Size.Y + KitButtonGap);
    }

    private void RefreshOccupied(GarageManager garage, Node vehicle)
    {
        var (id, data) = (VehicleIdentity.IdOf(vehicle), GarageVehicleInfo.GetData(vehicle));
        vehicleNameText.Live?.Text = GarageVehicleInfo.GetName(vehicle, data);
        var picture = GarageVehicleInfo.GetPicture(id, data);
        vehicleIcon.Live?.Sprite = picture;
        vehicleIcon.Live?.Node.IsActive = picture is not null;
        var condition = GarageVehicleInfo.GetCondition(id);
        conditionText.Live?.Text = Loc.GetOr("garage_condition_label", "Состояние: {0}%", GarageVehicleInfo.GetPercent(condition));
        conditionText
            .Live
            ?.Color =
                condition >= 0.7f ? conditionOkColor
                : condition >= 0.35f ? conditionWarnColor
                : conditionBadColor;
        driverText.Live?.Text = GarageVehicleInfo.GetDriver(id)?.staffName ?? Loc.GetOr("garage_driver_none", "Без водителя");
        var price = garage.GetSellPrice(vehicle);
        sellButton.Live?.Node.IsActive = price > 0 || garage.CanSellVehicle(vehicle, out _);
        sellButtonText
            .Live
            ?.Text =
                price > 0
                    ? Loc.GetOr("garage_sell_button", "Продать — ${0}", $"{price:N0}")
                    : Loc.GetOr("garage_err_premium_no_sell", "Эксклюзивные машины нельзя продать");
        RefreshRepair(id);
    }

    private void RefreshRepair(string? id)
    {
        var cost = VehicleConditionManager.Instance?.GetRepairCost(id) ?? 0;
        var kits = ResourceWarehouse.Instance?.GetAmount(ResourceType.RepairKit) ?? 0;
        repairButton.Live?.Show(cost > 0, canPress: PlayerWallet.Instance?.Money >= cost);
        if (cost > 0)
            repairButtonText.Live?.Text = Loc.GetOr("garage_repair_button", "Починить — ${0}", $"{cost:N0}");
        repairKitButton.Live?.Show(cost > 0, canPress: kits > 0);
        repairKitText.Live?.Text = Loc.GetOr("garage_repair_kit_button", "Ремкомплект (на складе {0})", kits);
        adRepairButton.Live?.SetHostVisible(cost > 0);
    }

    private void RefreshBuyable(GarageManager garage)
    {
        if (!garage.GetNextSlotInfo(out var money, out _, out _, out _, out _))
            return;
        var hasBlock = _panel is { HasUpgradeBlock: true };
        buyButton.Live?.Node.IsActive = !hasBlock;
        buyRequirementText.Live?.ShowOrHide(
            hasBlock ? Loc.GetOr("garage_next_slot_hint", "Следующее место — откроется улучшением гаража") : null
        );
        buyResourcesText.Live?.ShowOrHide(hasBlock ? null : garage.BuildNextSlotResourcesLine());
        var gems = hasBlock ? 0 : garage.GetNextSlotGemsCost();
        buyGemsButton.Live?.Node.IsActive = gems > 0;
        if (hasBlock)
            return;
        buyButtonText.Live?.Text = Loc.GetOr("garage_buy_slot", "Купить место — ${0}", $"{money:N0}");
        if (gems > 0)
            buyGemsButtonText.Live?.Text = Loc.GetOr("garage_buy_slot_gems", "За слитки — {0}", gems);
    }
}
