namespace Quarnby;

/// <summary>Tells of VIP, and opens its window, where it is sold.</summary>
public sealed partial class ShopCardVipUI : ShopCardBase
{
    public const string Key = "vip";
    private const string Source = "shop_card";

    private static readonly VipUi.Perk[] CardPerks = [VipUi.Perk.AdSkip, VipUi.Perk.Chest, VipUi.Perk.Welcome, VipUi.Perk.Offline];

    public Node sectionRoot = null!;
    public Label sectionTitleText = null!,
        sectionSubtitleText = null!,
        titleText = null!,
        subtitleText = null!,
        captionText = null!,
        buttonLabel = null!,
        activeStampText = null!;
    public Image activeStampImage = null!;
    public Color activeStampColor = VipUiKit.StampGreen,
        cancelledStampColor = VipUiKit.StampOrange;
    public List<Node> perkRows = [];
    public List<Label> perkTexts = [];
    public Rectangle glow = null!;
    public float glowTurnSeconds = 24;

    private bool _offerShowTracked;

    public override string ProductKey => Key;
    public override bool IsOwnedOneTime => VipManager.IsActive;

    /// <summary>A gift that waits comes first.</summary>
    public override bool CountsAsOffer => !VipManager.IsActive && VipUi.SalesOpen && !ShopFreeRewards.IsDailyGiftWaiting;

    protected override void Prepare()
    {
        base.Prepare();
        Listen(VipManager.OnVipChanged, HandleVipChanged);
    }

    protected override void Activated()
    {
        base.Activated();
        _offerShowTracked = false;
        glow.Spin(glowTurnSeconds);
    }

    protected override void Frame()
    {
        if (_offerShowTracked || OpenShop is null)
            return;
        _offerShowTracked = true;
        if (!VipManager.IsActive)
            MonetizationAnalytics.TrackOfferShow(Key, Source);
    }

    public override void Refresh()
    {
        sectionRoot.IsActive = VipUi.ShowEntry;
        if (!sectionRoot.IsActive)
            return;
        sectionTitleText.Text = Loc.GetOr("vip_ui_card_section", "VIP-подписка");
        sectionSubtitleText.Text = Loc.GetOr("vip_ui_card_section_sub", "Привилегии каждый день, пока действует подписка");
        titleText.Text = Loc.GetOr("vip_ui_title", "VIP");
        subtitleText.Text = Loc.GetOr("vip_ui_card_subtitle", "Подписка на месяц");
        foreach (var (place, perk) in CardPerks.Index())
            ShowLine(perkRows[place], perkTexts[place], VipUi.TryGetPerkLine(perk, out var line) ? line : null);
        ShowState(VipUi.CurrentState);
        SetInteractable(!IsStoreBusy);
    }

    protected override void OnBuyPressed()
    {
        if (!VipManager.IsActive)
            MonetizationAnalytics.TrackOfferClick(Key, Source);
        VipManager.OpenPanel(Source);
    }

    private void ShowState(VipUi.State state)
    {
        var isSubscriber = state != VipUi.State.None;
        priceText.Text = isSubscriber ? VipUi.ShortStatus(state) : Loc.GetOr("vip_ui_card_price", "{0} / месяц", VipUi.Price);
        captionText.ShowOrHide(isSubscriber ? null : Loc.GetOr("vip_ui_card_caption", "Автопродление · отключить можно в любой момент"));
        ShowLine(activeStampImage.Node, activeStampText, isSubscriber ? VipUi.StatusTitle(state) : null);
        activeStampImage.Color = state == VipUi.State.Cancelled ? cancelledStampColor : activeStampColor;
        buttonLabel.Text = isSubscriber ? Loc.GetOr("vip_ui_card_open", "Открыть") : Loc.GetOr("vip_ui_card_more", "Подробнее");
    }

    private void HandleVipChanged()
    {
        if (OpenShop is not null)
            Refresh();
    }
}
