/*
 * Runs the wardrobe window: a strip of cards, a large view of the selected skin, and one button
 * that equips, orders or buys it. Open fills the strip and selects the current skin, and from then
 * on taps arrive through Select and Act. _selected and the pending confirmation are the state that
 * the window's methods share, and Refresh redraws strip and details from them. Signals from the
 * skins, the wallet and the store lead to the same redrawing while the window is open.
 */
namespace Quarnby;

/// <summary>The skins of the player's class, to put on and to buy. Money and gems are spent only at a second tap.</summary>
public sealed partial class WardrobePanelUI : WindowPanel<WardrobePanelUI>
{
    public const string AnalyticsSource = "wardrobe";

    private static readonly Photo WholeFigure = new(420, 620)
    {
        Clip = "Idle",
        Turn = 22,
        Above = 5,
        Icon = "person",
    };

    public Label classNameText = null!;
    public Label hintText = null!;
    public SkinStripUI strip = null!;
    public Image selectedGround = null!;
    public Image selectedPicture = null!;
    public Label selectedNameText = null!;
    public Label selectedDescText = null!;
    public Button actionButton = null!;
    public Label actionButtonLabel = null!;
    public TimedMessage message = null!;

    public float confirmTimeout = 4;
    public float messageSeconds = 3;

    private SkinData? _selected;
    /// <summary>
    /// The skin whose purchase waits for a second tap, or null. The deadline below counts only
    /// while this is set.
    /// </summary>
    private string? _confirmSkinId;
    private double _confirmUntil;

    public Label titleText => window.title;
    public Label messageText => message.text;

    private static string ClassHint => Loc.GetOr("wardrobe_class_hint", "Сменить класс можно в главном меню");

    protected override float OpeningVolume => 1;

    protected override void Prepare() => Listen(actionButton.Clicked, Act);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(SkinManager.OnSkinChanged, OnSkinChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnBalanceChanged);
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, OnBalanceChanged);
        ListenToStore(events);
    }

    protected override void Frame()
    {
        // The deadline itself still counts as in time; only after it does the confirmation lapse.
        if (_confirmSkinId is null || Time.RealNow <= _confirmUntil)
            return;
        _confirmSkinId = null;
        // The cards don't show the confirmation, so redrawing the details is enough to bring the
        // price back onto the button.
        RefreshDetail();
    }

    public void Open()
    {
        ShowWindow();
        var classId = SkinManager.CurrentClassId;
        titleText.Text = Loc.GetOr("wardrobe_title", "Гардероб");
        hintText.Text = ClassHint;
        classNameText.Text = Loc.GetOr("wardrobe_class_fmt", "Класс: {0}", SkinStripUI.NameOfClass(classId));
        // The strip comes before the selection, because the next line may take its first card and
        // the keys start at the selected one.
        strip.Show(classId, SkinManager.CurrentSkinId, GetState, Select);
        // A current skin that the catalog doesn't know gives way to the first card; with no cards
        // either, nothing is selected and the details stay empty.
        Select(SkinManager.Get(SkinManager.CurrentSkinId) ?? strip.cards.FirstOrDefault()?.Data);
        // Clears what may be left from the last time the window was open.
        message.Hide();
        StartKeysAt(strip.cards.FirstOrDefault(static card => card.IsSelected)?.button);
    }

    public override void Close()
    {
        // A purchase half confirmed must not survive closing, or one tap after reopening could
        // pay.
        _confirmSkinId = null;
        base.Close();
    }

    public void Toggle() => Toggle(Open);

    /// <summary>
    /// The price turns red only when the balance is below it: 300 against 500 is red, 500 against
    /// 500 is not. With no wallet to compare, or for free and store skins, it never does.
    /// </summary>
    private static SkinCardUI.State GetState(SkinData skin) =>
        SkinCardUI.State.Of(skin, SkinManager.IsOwned(skin), SkinManager.IsEquipped(skin.skinId)) with
        {
            cannotPay = (skin.priceType, PlayerWallet.Instance) switch
            {
                (SkinPriceType.Money, { } wallet) => wallet.Money < skin.moneyPrice,
                (SkinPriceType.Gems, { } wallet) => wallet.Gems < skin.gemPrice,
                _ => false,
            },
        };

    private void OnSkinChanged(string skinId) => Refresh();

    /// <summary>
    /// A balance changes only the colour of prices on the cards; the details don't depend on it.
    /// </summary>
    private void OnBalanceChanged(int balance) => strip.Refresh();

    /// <summary>
    /// Choosing a card, even the same one again, withdraws a pending confirmation.
    /// </summary>
    private void Select(SkinData? skin)
    {
        (_selected, _confirmSkinId) = (skin, null);
        // Comes before Refresh, which sets the strip's selection again from the strip's own
        // SelectedSkinId.
        strip.SetSelected(skin?.skinId);
        Refresh();
    }

    private void Refresh()
    {
        strip.Refresh();
        RefreshDetail();
    }

    private void RefreshDetail()
    {
        selectedNameText.Text = _selected?.LocalizedName ?? "";
        selectedDescText.Text = _selected?.LocalizedDescription ?? "";
        selectedPicture.Sprite = _selected?.drawPicture?.Invoke(WholeFigure);
        selectedPicture.IsEnabled = selectedPicture.Sprite is not null;
        SkinCardUI.Tint(selectedGround, _selected?.rarity ?? LootRarity.Common);
        actionButtonLabel.Text = _selected is null ? "" : ActionFor(_selected);
        // The button is dead for the skin already worn, in line with the check at the start of
        // Act.
        actionButton.IsInteractable = _selected is not null && !SkinManager.IsEquipped(_selected.skinId);
    }

    private string ActionFor(SkinData skin)
    {
        if (SkinManager.IsEquipped(skin.skinId))
            return Loc.GetOr("wardrobe_equipped", "Надето");
        if (SkinManager.IsOwned(skin))
            return Loc.GetOr("wardrobe_equip", "Надеть");
        // The prompt shows only for the skin that was tapped first; otherwise the caption names
        // the price, or says that it is sold in the store only when there is none.
        return _confirmSkinId == skin.skinId
            ? Loc.GetOr("wardrobe_confirm_tap", "Нажми ещё раз для покупки")
            : SkinOffer.Caption(SkinOffer.PriceOf(skin));
    }

    private void Act()
    {
        if (_selected is not { } skin || SkinManager.IsEquipped(skin.skinId))
            return;
        // Ownership is asked first, so a store skin that is owned is put on and not ordered again.
        // For a gem skin not yet owned, the first tap reaches AskForSecondTap, and a second one
        // before the deadline finds the same id and reaches Buy.
        if (SkinManager.IsOwned(skin))
            Equip(skin);
        else if (skin.priceType == SkinPriceType.Iap)
            BuyInStore(skin);
        else if (_confirmSkinId == skin.skinId)
            Buy(skin);
        else
            AskForSecondTap(skin);
        // Needed after each branch: it shows the second-tap prompt, or the new caption once the
        // skin is bought or worn.
        Refresh();
    }

    private void Equip(SkinData skin)
    {
        // Act has already made sure that the skin is owned, so a refusal here means that it
        // belongs to another class, and the hint says where to change that.
        if (!SkinManager.CanEquipInGame(skin))
            Refuse(ClassHint);
        else if (!SkinManager.Equip(skin.skinId))
            Refuse(Loc.GetOr("wardrobe_error", "Не удалось надеть скин"));
        else
        {
            GameSfx.Play2D("character_select_confirm");
            // The skin is saved by now; the message only explains why the figure doesn't show it
            // yet.
            if (CarEnterExit.CurrentDrivenCar is not null)
                ShowMessage(Loc.GetOr("wardrobe_apply_after_exit", "Скин применится после выхода из машины"));
        }
    }

    private void Refuse(string reason)
    {
        GameSfx.Play2D("ui_error");
        ShowMessage(reason);
    }

    private void ShowMessage(string text) => message.Show(text, messageSeconds);
}
