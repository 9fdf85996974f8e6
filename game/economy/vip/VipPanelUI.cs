namespace Quarnby;

/// <summary>What VIP gives and costs; for a VIP also his chest, his date and the way to end it.</summary>
public sealed class VipPanelUI : WindowPanel<VipPanelUI>
{
    private const float MessageSeconds = 3.5f;

    public Image stamp = null!;
    public Label stampText = null!;
    public Label dateText = null!;

    /// <summary>In the order of <see cref="VipUi.Perk"/>, each below its row.</summary>
    public Label[] perkTexts = [];
    public Node chestRoot = null!;
    public Label chestText = null!;
    public Button chestButton = null!;
    public Label captionText = null!;
    public Button subscribeButton = null!;
    public Label subscribeText = null!;
    public Button cancelRenewalButton = null!;
    public Button restoreButton = null!;
    public Button termsButton = null!;
    public Button privacyButton = null!;
    public TimedMessage message = null!;

    private string _source = "";
    private long _closedInFrame = -1;
    private long _shownSecond;
    private readonly SecondTap _cancel = new();

    /// <summary>The Escape of this frame is not for the window below.</summary>
    public static bool HoldsEscape => Instance is { } panel && (panel.IsOpen || panel._closedInFrame == Time.FrameNumber);

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Prepare()
    {
        Listen(subscribeButton.Clicked, Subscribe);
        Listen(chestButton.Clicked, ClaimChest);
        Listen(cancelRenewalButton.Clicked, CancelRenewal);
        Listen(restoreButton.Clicked, Restore);
        Listen(termsButton.Clicked, static () => Browser.Open(Balance.vipTermsUrl));
        Listen(privacyButton.Clicked, static () => Browser.Open(Balance.vipPrivacyUrl));
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(VipManager.OnVipChanged, Refresh);
        events.Listen(IAPManager.Instance?.OnIAPPurchaseSuccess, Welcome);
        events.Listen(IAPManager.Instance?.OnIAPPurchaseFailed, TellFailure);
    }

    protected override void Frame()
    {
        if (IsOpen && _shownSecond != GameClock.UtcNowUnix)
            Refresh();
    }

    public static string PerkSample(VipUi.Perk perk) => VipUi.LineOf(perk);

    public void Open() => Open("phone");

    public void Open(string source)
    {
        _source = source;
        ShowWindow();
        Refresh();
        StartKeysAt(
            VipChest.CanClaim ? chestButton
            : subscribeButton.IsUsable ? subscribeButton
            : closeButton
        );
        GameSfx.Play2D("ui_panel_open");
        if (IAPManager.Instance is { IsInitialized: false } store)
            store.RequestStoreRetry("vip_panel");
    }

    public override void Close()
    {
        if (IsOpen)
            _closedInFrame = Time.FrameNumber;
        base.Close();
    }

    private void Refresh()
    {
        _shownSecond = GameClock.UtcNowUnix;
        var state = VipUi.CurrentState;
        ShowState(state);
        foreach (var perk in Enum.GetValues<VipUi.Perk>())
        {
            perkTexts[(int)perk].Node.Parent!.IsActive = VipUi.TryGetPerkLine(perk, out var line);
            perkTexts[(int)perk].Text = line;
        }
        ShowChest();
        ShowButtons(state);
    }

    private void ShowState(VipUi.State state)
    {
        stampText.Text = VipUi.StatusTitle(state);
        stamp.Color = state switch
        {
            VipUi.State.Active => VipUiKit.StampGreen,
            VipUi.State.Cancelled => VipUiKit.StampOrange,
            _ => Theme.Neutral,
        };
        dateText.ShowOrHide(state == VipUi.State.None ? null : VipUi.ShortStatus(state));
    }

    private void ShowChest()
    {
        chestRoot.IsActive = VipManager.IsActive && VipChest.IsOffered;
        chestButton.Show(VipChest.CanClaim);
        chestText.Text =
            !VipChest.IsInGame ? Loc.Get("vip_chest_in_game")
            : VipChest.CanClaim ? Loc.Get("vip_chest_ready")
            : VipChest.WaitsForClock ? Loc.Get("vip_chest_needs_clock")
            : Loc.Get("vip_chest_next", ShopFreeRewards.FormatCountdown(VipChest.SecondsToNext));
    }

    private void ShowButtons(VipUi.State state)
    {
        var isOffered = state == VipUi.State.None && VipUi.SalesOpen;
        var isStoreFree = IAPManager.Instance is { IsProcessing: false } && !VipManager.IsRestoring;
        subscribeButton.Show(isOffered, VipManager.CanPurchase && isStoreFree);
        subscribeText.Text = Loc.Get("vip_ui_subscribe", VipUi.Price);
        captionText.Node.IsActive = isOffered;
        cancelRenewalButton.Show(state == VipUi.State.Active && VipManager.IsStoreBackedActive, isStoreFree);
        restoreButton.IsInteractable = isStoreFree;
        termsButton.Show(Browser.CanOpen(Balance.vipTermsUrl));
        privacyButton.Show(Browser.CanOpen(Balance.vipPrivacyUrl));
    }

    private void Subscribe()
    {
        VipManager.Purchase(_source);
        Refresh();
    }

    private void Welcome(string productId, int gems)
    {
        if (productId != VipManager.ConfiguredProductId)
            return;
        Refresh();
        StartKeysAt(VipChest.CanClaim ? chestButton : closeButton);
        Tell(gems > 0 ? Loc.Get("vip_ui_welcome", gems) : VipUi.StatusTitle(VipUi.State.Active));
    }

    private void TellFailure(string productId, string reason)
    {
        Refresh();
        if (productId == VipManager.ConfiguredProductId && reason != nameof(PurchaseFailure.UserCancelled))
            Tell(Loc.Get("vip_ui_store_silent"));
    }

    private void ClaimChest()
    {
        if (!VipChest.TryClaim())
            return;
        GameSfx.Play2D("daily_claim");
        Tell(Loc.Get("vip_chest_given", VipChest.Gems, VipChest.Orders));
        Refresh();
        StartKeysAt(closeButton);
    }

    /// <summary>It can't be undone before the term ends, so it takes a second press.</summary>
    private void CancelRenewal()
    {
        if (!_cancel.Tap(within: MessageSeconds))
        {
            Tell(Loc.Get("vip_ui_cancel_again"));
            return;
        }
        message.Hide();
        VipManager.CancelRenewal();
    }

    private void Restore()
    {
        VipManager.Restore(outcome =>
        {
            if (!IsOpen)
                return;
            Refresh();
            Tell(
                outcome switch
                {
                    VipManager.RestoreOutcome.Found => Loc.Get("vip_ui_restore_found"),
                    VipManager.RestoreOutcome.NotFound => Loc.Get("vip_ui_restore_none"),
                    _ => Loc.Get("vip_ui_store_silent"),
                }
            );
        });
    }

    private void Tell(string text) => message.Show(text, MessageSeconds);
}
