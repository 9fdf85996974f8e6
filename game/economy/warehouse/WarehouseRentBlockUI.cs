using static Quarnby.WarehouseRentService;

namespace Quarnby;

/// <summary>What the next section brings and costs. One for money alone takes two presses; one with gems asks in the gem dialog.</summary>
public sealed class WarehouseRentBlockUI : Widget
{
    public enum Mode
    {
        OnSite = 0,

        /// <summary>Away from the big warehouse: the button only shows the way.</summary>
        Remote = 1,
    }

    private const float ConfirmArmSeconds = 4,
        ConfirmGuardSeconds = 0.35f,
        AfterRentLockSeconds = 0.6f;

    public string titleKey = "wh_rent_title";
    public Node contentRoot = null!,
        effectArrow = null!;
    public Label titleText = null!,
        levelText = null!,
        effectLabelText = null!,
        effectCurrentText = null!,
        effectNextText = null!,
        rentButtonText = null!,
        statusText = null!;
    public CostChipsRowUI costChips = null!;
    public Button rentButton = null!;

    /// <summary>The rented count at the first press; none before it.</summary>
    private int? _armedRented;
    private double _armedAt,
        _lockedUntil;

    public Signal ShowOnMapRequested { get; } = new();

    public Mode CurrentMode { get; private set; }

    private bool IsArmed => _armedRented == RentedSections;

    protected override void Prepare() => Listen(rentButton.Clicked, OnRentClicked);

    protected override void Activated()
    {
        var warehouse = ResourceWarehouse.Instance;
        WhileActive.Listen(warehouse?.OnRentedSectionsChanged, Changed);
        WhileActive.Listen(warehouse?.OnCapacityChanged, Changed);
        Refresh();
    }

    protected override void Frame()
    {
        if (_armedRented is null || Time.RealNow < _armedAt + ConfirmArmSeconds)
            return;
        ResetArm();
        Refresh();
    }

    protected override void Deactivated() => ResetArm();

    public void SetMode(Mode mode)
    {
        if (mode != CurrentMode)
            ResetArm();
        CurrentMode = mode;
        if (IsActiveAndEnabled)
            Refresh();
    }

    public void ResetArm() => _armedRented = null;

    public void Refresh()
    {
        contentRoot.IsActive = IsReady;
        if (!IsReady)
            return;
        var isOpen = GetNextCost(out var money, out var gems);
        titleText.Text = Loc.GetOr(titleKey, "Аренда секций");
        levelText.Text = Loc.GetOr("wh_rent_sections_of", "Секции: {0} / {1}", RentedSections, MaxSections);
        ShowEffect(ResourceWarehouse.Instance!.Capacity, isOpen);
        // From afar it only shows the way.
        (costChips.payButton, rentButton.IsReady) = (CurrentMode == Mode.OnSite ? rentButton : null, true);
        ShowCost(isOpen, money, gems);
        ShowButton(isOpen, money);
    }

    private void Changed(int value) => Refresh();

    private void ShowEffect(int capacity, bool isOpen)
    {
        effectLabelText.Text = Loc.GetOr("upg_eff_capacity", "Вместимость");
        effectCurrentText.Text = $"{capacity:N0}";
        effectArrow.IsActive = isOpen;
        effectNextText.ShowOrHide(isOpen ? $"{capacity + ResourceWarehouse.RentSectionCapacity:N0}" : null);
    }

    private void ShowCost(bool isOpen, int money, int gems)
    {
        if (!isOpen)
        {
            costChips.ShowMessage(Loc.GetOr("mgmt_upgrade_max", "МАКС"));
            return;
        }
        costChips.Begin();
        costChips.SetMoney(money);
        costChips.SetGems(gems);
    }

    private void ShowButton(bool isOpen, int money)
    {
        var hasButton = isOpen && (CurrentMode == Mode.OnSite || WarehouseRentTerminal.Exists);
        rentButton.Show(hasButton);
        rentButtonText.Text =
            CurrentMode == Mode.Remote ? Loc.GetOr("mgmt_show_on_map", "Показать на карте")
            : IsArmed ? Loc.GetOr("wh_rent_btn_confirm", "Подтвердить · ${0}", $"{money:N0}")
            : Loc.GetOr("wh_rent_btn", "Арендовать");
        statusText.ShowOrHide(
            hasButton ? null
            : isOpen ? Loc.GetOr("wh_rent_remote_hint", "Аренда — на Большом складе")
            : AllRented
        );
    }

    private void OnRentClicked()
    {
        if (Time.RealNow < _lockedUntil || (IsArmed && Time.RealNow < _armedAt + ConfirmGuardSeconds))
            return;
        var (wasArmed, expected) = (IsArmed, RentedSections);
        ResetArm();
        GetNextCost(out var money, out var gems);
        if (CurrentMode == Mode.Remote)
            ShowOnMap();
        else if (!CanRent(out var reason))
            Deny(reason);
        else if (PlayerWallet.Instance!.Money < money)
            OfferMoney(money, PlayerWallet.Instance.Money);
        else if (gems > 0)
            AskForGems(expected, money, gems);
        else if (wasArmed)
            Finish(expected, gemsPaid: 0);
        else
        {
            (_armedRented, _armedAt) = (expected, Time.RealNow);
            rentButton.Node.Rect.Punch(0.08f, 0.25f);
        }
        Refresh();
    }

    private void OfferMoney(int cost, int held)
    {
        MonetizationAnalytics.TrackShortfall("money", AnalyticsSource, cost, held);
        if (!ShopShortfall.TryOpenForMoney(cost - held, AnalyticsSource))
            Deny(Loc.GetOr("research3_hint_lack", "Не хватает {0}", Dollars.Of(cost - held)));
    }

    private void AskForGems(int expected, int money, int gems)
    {
        if (HardCurrencyConfirmUI.Instance is not { } dialog)
        {
            Deny(Unavailable);
            return;
        }
        var title = Loc.GetOr("wh_rent_confirm_title", "Аренда секции {0}", expected + 1);
        var description = Loc.GetOr(
            "wh_rent_confirm_desc",
            "Вместимость склада вырастет на {0}. Вместе со слитками спишется ${1}.",
            $"{ResourceWarehouse.RentSectionCapacity:N0}",
            $"{money:N0}"
        );
        dialog.Show(title, description, gems, () => Finish(expected, gems), source: AnalyticsSource);
    }

    private void Finish(int expected, int gemsPaid)
    {
        if (!TryRentNext(expected, gemsPaid, out var error))
        {
            Deny(error);
            return;
        }
        _lockedUntil = Time.RealNow + AfterRentLockSeconds;
        var capacity = $"{ResourceWarehouse.Instance!.Capacity:N0}";
        HudHintToastUI.Instance?.Show(
            Loc.GetOr("wh_rent_done_toast", "Секция {0} арендована! Вместимость склада: {1}", RentedSections, capacity)
        );
        if (IsActiveAndEnabled)
            levelText.Rect.Punch(0.25f, 0.35f);
    }

    private void Deny(string reason)
    {
        HudHintToastUI.Instance?.Show(reason);
        rentButton.Node.Rect.Shake(10, 0.3f);
    }

    private void ShowOnMap()
    {
        var from = MapManager.Instance?.PlayerWorldPosition ?? default;
        if (WarehouseRentTerminal.FindNearest(from) is not { } terminal || MinimapUI.Instance is not { } minimap)
        {
            Deny(Loc.GetOr("research3_msg_no_target", "Это место не найдено на карте"));
            return;
        }
        minimap.SetDynamicMarker(terminal.MarkerTarget);
        HudHintToastUI.Instance?.Show(Loc.GetOr("port_disp_marked", "Отмечено на карте"));
        ShowOnMapRequested.Raise();
    }
}
