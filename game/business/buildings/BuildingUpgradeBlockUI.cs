/*
 * Draws one upgrade taken from an IUpgradeSource and buys it when the button is clicked. Init runs
 * once, from whichever of Created, Activated or Bind comes first, and makes a source where
 * sourceKind names one. While the block is active, Refresh is subscribed to that source, so its
 * changes redraw everything. A click goes to TryUpgrade; success requests a save and redraws, and
 * failure leads to the money shop or to an error toast.
 */
namespace Quarnby;

/// <summary>The part of a window that shows what the next upgrade brings and costs, and buys it.</summary>
public sealed class BuildingUpgradeBlockUI : Component
{
    /// <summary>Which source the block makes for itself; a window binds an external one.</summary>
    public enum SourceKind
    {
        BuildingLevel,
        GarageSlots,
        /// <summary>
        /// No source is made for this kind, so the content stays hidden until Bind supplies one.
        /// </summary>
        External,
    }

    private const float SaveDelay = 3;

    public SourceKind sourceKind;
    public BuildingType buildingType = BuildingType.Warehouse;
    public string titleKey = "upg_title";

    /// <summary>The price stands on the button and not in the chips.</summary>
    public bool moneyOnButton;

    /// <summary>Shows the level together with the next one, where there is one.</summary>
    public bool levelAsStep;
    public Color levelNextColor = new(0.33f, 0.42f, 0.14f);
    public Node? contentRoot;
    public Label? titleText,
        levelText;
    public Node? effectRoot,
        effectArrow;
    public Label? effectLabelText,
        effectCurrentText,
        effectNextText;
    public CostChipsRowUI? costChips;
    public Button? upgradeButton;
    public Label? upgradeButtonText,
        statusText;

    /// <summary>Jumps after a success; by default the level.</summary>
    public Rectangle? punchTarget;

    /// <summary>Leads to the shop when only money is missing.</summary>
    public bool offerBuyMoney = true;

    private bool _initialized,
        _subscribed;

    public IUpgradeSource? Source { get; private set; }

    protected override void Created() => Init();

    protected override void Activated()
    {
        Init();
        Subscribe();
        Refresh();
    }

    protected override void Deactivated() => Unsubscribe();

    public void Bind(IUpgradeSource? source)
    {
        // Must come before the assignment: run later, Init would replace a null bound here with a
        // default source.
        Init();
        // Has to happen while Source is still the old one, or the old source would keep calling
        // Refresh.
        Unsubscribe();
        Source = source;
        // An inactive block only remembers the source; Activated subscribes and redraws later.
        if (!IsActiveAndEnabled)
            return;
        Subscribe();
        Refresh();
    }

    public void Refresh()
    {
        // A missing source counts as unavailable, which is why Source can be used without a check
        // further down.
        var isAvailable = Source is { IsAvailable: true };
        contentRoot.Live?.IsActive = isAvailable;
        Get<Graphic>()?.IsEnabled = isAvailable;
        if (!isAvailable)
            return;
        var source = Source!;
        var isMaxed = source.IsMaxed;
        if (titleKey.Length > 0)
            titleText.Live?.Text = Loc.GetOr(titleKey, "УЛУЧШЕНИЕ");
        levelText.Live?.Text = GetLevelText(source, isMaxed);
        RefreshEffect(source, isMaxed);
        RefreshCost(source, isMaxed);
        var canUpgrade = source.CanUpgrade(out var reason);
        upgradeButton.Live?.Show(!isMaxed, canPress: canUpgrade);
        // Written after RefreshCost, which may hand this same label to the chips. A cost of 0
        // leaves the plain wording even with moneyOnButton.
        upgradeButtonText
            .Live
            ?.Text =
                !isMaxed && moneyOnButton && source.GetMoneyCost() is > 0 and var cost
                    ? Loc.GetOr("upg_btn_with_price", "Улучшить · ${0}", $"{cost:N0}")
                    : Loc.GetOr("mgmt_upgrade_btn", "Улучшить");
        // The maximum level takes precedence over any reason from CanUpgrade; null is passed when
        // an upgrade is possible.
        statusText.Live?.ShowOrHide(
            isMaxed ? Loc.GetOr("mgmt_err_max_level", "Максимальный уровень")
            : canUpgrade ? null
            : reason
        );
    }

    private void Init()
    {
        if (_initialized)
            return;
        _initialized = true;
        if (upgradeButton.Live is { } button)
            Listen(button.Clicked, OnUpgradeClicked);
        costChips.Live?.payButton = upgradeButton;
        punchTarget ??= levelText?.Rect;
        Source ??= sourceKind switch
        {
            SourceKind.BuildingLevel => new BuildingLevelUpgradeSource(buildingType),
            SourceKind.GarageSlots => new GarageSlotUpgradeSource(),
            _ => null,
        };
    }

    private void Subscribe()
    {
        // Without a source the flag stays false, so a later Bind can still subscribe.
        if (_subscribed || Source is not { } source)
            return;
        _subscribed = true;
        source.Subscribe(Refresh);
    }

    private void Unsubscribe()
    {
        if (_subscribed)
            Source?.Unsubscribe(Refresh);
        _subscribed = false;
    }

    private string GetLevelText(IUpgradeSource source, bool isMaxed)
    {
        // Falls back to the source's own label at the top level, or when the source can't give a
        // step. Otherwise levels 2 and 3 read as "Ур. 2 » 3", with the 3 coloured.
        if (!levelAsStep || isMaxed || source is not IUpgradeLevelStep steps || !steps.GetLevelStep(out var current, out var next))
            return source.GetLevelLabel();
        // Tags would be torn apart where the text runs from right to left.
        var isPlain = LocalizationManager.Instance is { CurrentIsRtl: true };
        return Loc.GetOr("upg_level_step", "Ур. {0} » {1}", current, isPlain ? next : $"<color=#{levelNextColor.ToHex()}>{next}</color>");
    }

    private void RefreshEffect(IUpgradeSource source, bool isMaxed)
    {
        var has = source.GetEffect(out var label, out var current, out var next);
        effectRoot.Live?.IsActive = has;
        if (!has)
            return;
        effectLabelText.Live?.Text = label;
        effectCurrentText.Live?.Text = current;
        // The arrow needs something to point at, so it goes away at the top level and for an empty
        // next value.
        effectArrow.Live?.IsActive = !isMaxed && next.Length > 0;
        effectNextText.Live?.ShowOrHide(isMaxed ? null : next);
    }

    private void RefreshCost(IUpgradeSource source, bool isMaxed)
    {
        if (costChips.Live is not { } chips)
            return;
        if (isMaxed)
        {
            // Replaces the cost chips, and FillCost is not asked since there is no next step to
            // pay for.
            chips.ShowMessage(Loc.GetOr("mgmt_upgrade_max", "МАКС"));
            return;
        }
        chips.Begin();
        source.FillCost(chips);
        if (moneyOnButton)
            chips.SetMoneyOnButton(source.GetMoneyCost(), upgradeButtonText);
    }

    private void OnUpgradeClicked()
    {
        if (Source is not { } source)
            return;
        if (source.TryUpgrade(out var error))
        {
            HudHintToastUI.Instance?.Show(source.GetUpgradedToast());
            SaveManager.Instance?.RequestDeferredSave(SaveDelay);
            Refresh();
            punchTarget.Live?.Punch(0.25f, 0.35f);
            return;
        }
        // When the shop opens, it takes the place of the error toast and the shake.
        if (TryOfferBuyMoney(source))
            return;
        HudHintToastUI.Instance?.Show(error);
        upgradeButton.Live?.Node.Rect.Shake(10, 0.3f);
    }

    /// <summary>
    /// True only if the shop was opened. Any shortage besides money rules it out, since buying
    /// money would not be enough. With a cost of 500 and 350 in the wallet the deficit is 150; with
    /// 500 or more there is none and the caller shows the error.
    /// </summary>
    private bool TryOfferBuyMoney(IUpgradeSource source)
    {
        if (
            !offerBuyMoney
            || source.IsMaxed
            || costChips.Live is not { } chips
            || chips.HasNonMoneyShortage()
            || PlayerWallet.Instance is not { } wallet
        )
            return false;
        return source.GetMoneyCost() - wallet.Money is > 0 and var deficit && ShopShortfall.TryOpenForMoney(deficit, "building_upgrade");
    }
}
