/*
 * Turns the selection and the save's summary into labels, card marks and button states.
 * RefreshSaveInfo reads the summary anew and repaints cards and details, while UpdateDetailPanel
 * repaints the details alone. That goes on into UpdateButtons, RefreshCloudGate and at last the
 * character screen's own button; a cloud sync that starts enters at RefreshCloudGate. The repaint
 * reads _mainMeta, _selectedIndex and _selectedSkinId, so these must be set before it.
 */
namespace Quarnby;

// What the screen says: the class, the saved game, and what can be pressed now.
public sealed partial class CharacterSelectUI
{
    public Label detailName = null!;
    public Label detailSkinName = null!;
    public Label detailDescription = null!;
    public CharacterBonusListUI detailBonusList = null!;
    public Node detailAuraRoot = null!;
    public Label detailAuraTitle = null!;
    public CharacterBonusListUI detailAuraList = null!;
    public Label skinCount = null!;
    public SaveInfoUI saveInfo = null!;

    public Button continueButton = null!;
    public Button newGameButton = null!;
    public Button deleteButton = null!;

    /// <summary>Of continue and new game, the one that can be pressed stands in the first place.</summary>
    public Rectangle mainPlace = null!;
    public Rectangle secondPlace = null!;

    /// <summary>Shown while the gate is closed.</summary>
    public Node cloudSyncIndicator = null!;

    public void RefreshSaveInfo()
    {
        // OnSaveRead is raised in here, so its listeners run before this screen has repainted.
        RefreshMainMeta();
        Refresh();
    }

    private void Refresh()
    {
        RefreshCardIndicators();
        UpdateDetailPanel();
    }

    private void UpdateDetailPanel()
    {
        // With index -1 or no classes loaded, the panel and the buttons stay as they were.
        if (SelectedCharacter is not { } character)
            return;
        detailName.Text = character.LocalizedName;
        detailDescription.Text = character.LocalizedDescription;
        detailBonusList.Show(character.bonuses);
        detailAuraRoot.IsActive = character.HasPartyAura;
        detailAuraTitle.Text = Loc.GetOr("char_screen_aura_fmt", "Аура пати: {0}", character.LocalizedPartyAuraTitle);
        detailAuraList.Show(character.partyAuras);
        ShowSkinName();
        // An entry whose exists is false goes in as null, so it counts as no save.
        saveInfo.Show(HasSave ? _mainMeta : null, IsSaveUnreadable);
        UpdateButtons();
    }

    private void ShowSkinName()
    {
        var (skin, skins) = (SelectedSkin, ListedSkins());
        detailSkinName.Node.IsActive = skin is { IsDefaultForClass: false };
        detailSkinName.Text = skin?.LocalizedName ?? "";
        // The count comes from the strip's cards: the third of five gives 3 and 5. A skin that
        // isn't among them has index -1 and gives 0.
        skinCount.Text = Loc.Get("menu_skin_count", skins.IndexOf(skin!) + 1, skins.Count);
        Run(ScrollToSkin());
    }

    private IEnumerator<Wait> ScrollToSkin()
    {
        // The cards have their places at the end of the frame.
        yield return Wait.Frame;
        if (skinStrip.cards.FirstOrDefault(static card => card.IsSelected) is { } chosen)
            chosen.Node.GetInParents<ScrollView>()?.Show(chosen.Node.Rect);
    }

    private void UpdateButtons()
    {
        // With a save continue takes the main place, without one new game does. The main button
        // alone carries the price of a locked skin.
        var (main, second) = HasSave ? (continueButton, newGameButton) : (newGameButton, continueButton);
        main.Node.SetParent(mainPlace.Node, keepPlace: false);
        second.Node.SetParent(secondPlace.Node, keepPlace: false);
        Caption(main, IsSkinLocked(SelectedSkin) ? SkinOffer.Caption(SkinOffer.PriceOf(SelectedSkin)) : null);
        Caption(second, null);
        RefreshCloudGate();
    }

    /// <param name="offer">Stands in place of the button's own text and icon.</param>
    private static void Caption(Button button, string? offer)
    {
        // The button's LocalizedText is switched off while an offer stands, and its Key brings the
        // usual text back afterwards.
        var own = button.Node.GetInChildren<LocalizedText>()!;
        own.IsEnabled = offer is null;
        own.Get<Label>()!.Text = offer ?? Loc.Get(own.Key);
        button.Node.Find("Icon")?.IsActive = offer is null;
    }

    private void RefreshCloudGate()
    {
        var isOpen = bootstrap.SlotsReady;
        // Before the slots are ready the bootstrap may still let the player continue, but only
        // with an owned skin. Once they are ready a locked skin doesn't disable the button, which
        // then shows the price.
        var mayGoAhead = bootstrap.ContinueAllowed && SelectedSkin is { } skin && !IsSkinLocked(skin);
        continueButton.IsInteractable = HasSave && (isOpen || mayGoAhead);
        // HasSave is required by one and refused by the other, so continue and new game are never
        // both enabled.
        newGameButton.IsInteractable = !HasSave && isOpen;
        deleteButton.IsInteractable = HasSave && isOpen;
        cloudSyncIndicator.IsActive = !isOpen;
        UpdateScreenSelectButton();
    }

    private void UpdateScreenSelectButton()
    {
        // The order matters: a locked skin offers the purchase even when it is the committed one.
        // The purchase waits for the slots, while choosing an owned skin doesn't.
        if (SelectedSkin is not { } skin)
            characterScreen.SetSelectState(CharacterScreenUI.SelectState.Select, "", false);
        else if (IsSkinLocked(skin))
            characterScreen.SetSelectState(CharacterScreenUI.SelectState.Buy, SkinOffer.PriceOf(skin), bootstrap.SlotsReady);
        else if (_selectedIndex == _committedIndex && _selectedSkinId == _committedSkinId)
            characterScreen.SetSelectState(CharacterScreenUI.SelectState.Selected, "", true);
        else
            characterScreen.SetSelectState(CharacterScreenUI.SelectState.Select, "", true);
    }

    private void RefreshCardIndicators()
    {
        // The shorter array sets the limit: with four cards and three classes the fourth card is
        // left alone.
        for (var i = 0; i < Math.Min(characterSlots.Length, _characters.Length); i++)
        {
            characterSlots[i].UpdateSaveIndicator(MetaForClass(_characters[i].characterId));
            ApplyPriceToSlot(characterSlots[i], _characters[i]);
        }
        skinStrip.SetSelected(_selectedSkinId);
        skinStrip.Refresh();
    }

    private void ApplyPriceToSlot(CharacterSlotUI slot, CharacterData character)
    {
        // The card carries the price of the class's default skin, whichever skin is being looked
        // at.
        var skin = SkinManager.Get(SkinManager.DefaultSkinFor(character.characterId));
        slot.SetPrice(SkinOffer.PriceOf(skin), skin?.priceType == SkinPriceType.Gems, IsSkinLocked(skin));
    }

    /// <summary>
    /// The card is marked as too dear only when there is a save to pay from and the skin isn't an
    /// IAP one: a need of 500 against 300 in hand sets cannotPay, equal amounts don't.
    /// </summary>
    private SkinCardUI.State GetCardState(SkinData skin) =>
        SkinCardUI.State.Of(skin, !IsSkinLocked(skin), SavedSkinId == skin.skinId) with
        {
            cannotPay = HasSave && !skin.IsIap && CostOf(skin) is var (need, have) && have < need,
        };
}
