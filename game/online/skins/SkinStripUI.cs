/*
 * Lists the skins of a class as a row of cards and keeps one of them selected. Show stores the
 * class and both callbacks and builds the cards; Refresh later asks the state provider again for
 * the same cards. A tapped card goes through Choose, which moves the selection and then tells the
 * owner.
 */
namespace Quarnby;

/// <summary>The cards of one class. Its owner says how each skin stands, and hears which one was chosen.</summary>
public sealed class SkinStripUI : Widget
{
    /// <summary>What is shown and hidden; without it the strip itself.</summary>
    public Node? root;
    public RowList<SkinCardUI> cards = null!;
    public Label? titleText;

    private Func<SkinData, SkinCardUI.State>? _stateProvider;
    private Action<SkinData>? _onSelected;

    public string ClassId { get; private set; } = "";
    public string SelectedSkinId { get; private set; } = "";
    public int VisibleCount => cards.Count;

    public static string NameOfClass(string classId) => CharacterBonusManager.Instance?.GetCharacterById(classId)?.LocalizedName ?? classId;

    public void Show(string? classId, string? selectedSkinId, Func<SkinData, SkinCardUI.State>? stateProvider, Action<SkinData>? onSelected)
    {
        (ClassId, _stateProvider, _onSelected) = (classId ?? "", stateProvider, onSelected);
        (root ?? Node).IsActive = true;
        titleText?.Text = Loc.GetOr("wardrobe_class_skins", "Скины: {0}", NameOfClass(ClassId));
        // ListedSkins and StateOf read the class and the provider from fields, so those have to be
        // set before this line.
        cards.Show(ListedSkins(), (card, skin) => card.Setup(skin, StateOf(skin), Choose));
        for (var i = 0; i < cards.Count; i++)
            cards[i].Node.Name = "SkinCard_" + i;
        // Must follow the row's building, because Setup clears the selection of each card.
        SetSelected(selectedSkinId);
    }

    public void Hide() => (root ?? Node).IsActive = false;

    public void Refresh()
    {
        // Nothing has been shown yet, or no provider was given, so there is no state to ask for.
        if (_stateProvider is null)
            return;
        // Only the cards already there are updated. The list itself is drawn up in Show, so a
        // hidden skin gained meanwhile gets its card at the next Show.
        foreach (var card in cards)
            card.ApplyState(StateOf(card.Data!));
        SetSelected(SelectedSkinId);
    }

    public void SetSelected(string? skinId)
    {
        // Null becomes an empty id, which also unselects a card that has no skin.
        SelectedSkinId = skinId ?? "";
        foreach (var card in cards)
            card.SetSelected(card.Data?.skinId == SelectedSkinId);
    }

    private List<SkinData> ListedSkins()
    {
        List<SkinData> skins = [];
        SkinCatalog.Instance?.GetByClass(ClassId, skins);
        return skins.FindAll(skin => skin.HasPrefab && (!skin.hidden || StateOf(skin).owned));
    }

    /// <summary>
    /// Without a provider the default state applies: neither owned nor locked, so the card shows no
    /// mark and no price.
    /// </summary>
    private SkinCardUI.State StateOf(SkinData skin) => _stateProvider?.Invoke(skin) ?? default;

    private void Choose(SkinData skin)
    {
        GameSfx.Play2D("ui_click");
        // The selection moves before the owner is told, so an owner who reads SelectedSkinId in
        // its handler finds the new one.
        SetSelected(skin.skinId);
        _onSelected?.Invoke(skin);
    }
}
