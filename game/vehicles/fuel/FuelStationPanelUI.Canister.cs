namespace Quarnby;

// What the station sells besides, and the way to its owner's window.
public sealed partial class FuelStationPanelUI
{
    /// <summary>The station that opens the panel is the one that can be bought.</summary>
    public bool OffersBusiness { get; set; }

    private const float DropHeight = 0.3f;

    /// <summary>The template of the canister that is sold.</summary>
    public Node? canisterPrefab;

    /// <summary>One for all panels, so that a second one sells no second canister.</summary>
    private static long s_lastCanisterBuyFrame = -1;

    private static int CanisterPrice => GameBalanceConfig.Instance.canisterPrice;

    private void RefreshCanisterButton()
    {
        canisterButton.Node.IsActive = canisterPrefab is not null;
        canisterButton.IsInteractable = Money >= CanisterPrice && FtueGates.CanisterPurchaseAllowed;
        canisterButtonLabel.Text = Loc.GetOr(
            "fuel_canister_buy",
            "Канистра ({0:0} л) — ${1}",
            canisterPrefab?.Get<FuelCanister>()?.FuelAmount ?? 0,
            CanisterPrice
        );
    }

    private void CanisterClicked()
    {
        if (s_lastCanisterBuyFrame == Time.FrameNumber)
        {
            Log.Warning("[FuelStationPanelUI] The canister was bought twice in one frame; the second one doesn't count.", this);
            return;
        }
        s_lastCanisterBuyFrame = Time.FrameNumber;
        if (!FtueGates.CanisterPurchaseAllowed)
        {
            SayLocked();
            RefreshCanisterButton();
        }
        else if (canisterPrefab is null)
            Log.Warning("[FuelStationPanelUI] There is no template for the canister.", this);
        else if (PlayerWallet.Instance is not { } wallet || !wallet.TrySpendMoney(CanisterPrice))
        {
            FuelNews.Tell(
                Loc.GetOr("fuel_canister_no_money_title", "Не хватает денег"),
                Loc.GetOr("gas_err_money", "Недостаточно денег (${0:N0})", CanisterPrice)
            );
            RefreshCanisterButton();
        }
        else
            HandOver(canisterPrefab);
    }

    /// <summary>Into free hands; otherwise it waits on the ground, beside the vehicle of someone who sits in it.</summary>
    private void HandOver(Node template)
    {
        var hands = PlayerInteraction.FindLocalCarry();
        var car = CarEnterExit.CurrentDrivenCar;
        var place = car is not null ? ExitFinder.Find(car.Node, exit: null).Place : (hands?.Node ?? Tank?.Node ?? Node).Position;
        var canister = template.Copy(position: place + new Vector3(0, DropHeight, 0)).Get<FuelCanister>()!;
        if (car is not null || hands is null || !hands.TryPickUpCanister(canister))
        {
            if (car is null)
                hands?.LayNearby(canister);
            FuelNews.Tell(
                Loc.GetOr("fuel_canister_bought_title", "Канистра куплена"),
                Loc.GetOr("fuel_canister_bought_body", "Лежит рядом с машиной — подберите и залейте через лючок бака.")
            );
        }
        OnCanisterBought.Raise(canister);
        RefreshCanisterButton();
    }

    private void BusinessClicked()
    {
        if (!FtueGates.GasStationBusinessAllowed)
        {
            SayLocked();
            return;
        }
        Close();
        GasStationBusinessPanelUI.Instance?.Open();
    }

    private static void SayLocked() => HudHintToastUI.Instance?.Show(Loc.GetOr("ftue_locked_hint", "Доступно после обучения"));
}
