/*
 * Keeps the selected class and skin, and passes each change on to the cards, podiums, camera, skin
 * strip and detail panel. Started loads the classes, reads the save's summary and selects the
 * saved class. Later choices go through SelectCharacter or OnSkinCardSelected, which set
 * _selectedIndex and _selectedSkinId before anything is repainted. Outside the character screen
 * such a choice is committed at once; inside it the committed pair stays behind until the screen's
 * own handlers act.
 */
namespace Quarnby;

/// <summary>
/// The main menu's screen. What is shown and what is committed move together, except in the character screen: there the
/// player looks around freely. It only reads the save's summary; all that touches the save is the bootstrap's.
/// </summary>
public sealed partial class CharacterSelectUI : Widget
{
    public CharacterSelectBootstrap bootstrap = null!;
    public CharacterSlotUI[] characterSlots = [];
    public CharacterPodium[] characterPodiums = [];
    public PodiumClickDetector podiumClickDetector = null!;
    public PodiumSelectionMarker selectionMarker = null!;
    public MenuCameraDirector cameraDirector = null!;
    public CharacterScreenUI characterScreen = null!;
    public SkinStripUI skinStrip = null!;

    /// <summary>Only the selected class is seen; in the character screen that is always so.</summary>
    public bool singleStage;

    /// <summary>In place of the podiums' own idle movement.</summary>
    public Clip? stageIdleClip;

    /// <summary>The summary of the save was read anew, and may be another.</summary>
    public Signal OnSaveRead { get; } = new();

    /// <summary>
    /// The skin last picked for each class id. It goes before the saved skin when the class is
    /// selected again.
    /// </summary>
    private readonly Dictionary<string, string> _previewByClass = new(4);
    /// <summary>
    /// Empty until Started, so selecting and stepping do nothing before then.
    /// </summary>
    private CharacterData[] _characters = [];
    private SlotMetaEntry? _mainMeta;
    private int _selectedIndex = -1;
    private string _selectedSkinId = "";

    public CharacterData? SelectedCharacter => _characters.ElementAtOrDefault(_selectedIndex);
    public SkinData? SelectedSkin => SkinManager.Get(_selectedSkinId);

    /// <summary>
    /// An entry can be there with exists false, which counts as no save.
    /// </summary>
    private bool HasSave => _mainMeta is { exists: true };
    private bool IsScreenOpen => characterScreen.IsOpen;
    /// <summary>
    /// Takes the picked skin, then the save's skinId, then empty text, so callers never get null.
    /// </summary>
    private string SavedSkinId =>
        !HasSave ? ""
        : _mainMeta!.selectedSkinId is { Length: > 0 } skinId ? skinId
        : _mainMeta.skinId ?? "";

    protected override void Prepare()
    {
        Listen(continueButton.Clicked, OnContinueClicked);
        Listen(newGameButton.Clicked, OnNewGameClicked);
        Listen(deleteButton.Clicked, RequestDeleteProgress);
    }

    protected override void Activated()
    {
        var events = WhileActive;
        events.Listen(bootstrap.OnCloudSyncStarted, RefreshCloudGate);
        events.Listen(bootstrap.OnCloudSyncCompleted, DropQuestions);
        events.Listen(bootstrap.OnSlotsReady, HandleSlotsReady);
        events.Listen(bootstrap.OnCloudGateBlocked, HandleCloudGateBlocked);
        events.Listen(bootstrap.OnSlotUnreadable, HandleSlotUnreadable);
        events.Listen(characterScreen.OnOpened, HandleScreenOpened);
        events.Listen(characterScreen.OnBackRequested, HandleScreenBack);
        events.Listen(characterScreen.OnSelectRequested, HandleScreenSelect);
        ListenToStore(events);
        events.Listen(LocalizationManager.OnLanguageChanged, Translate);
    }

    protected override void Started()
    {
        _characters = CharacterBonusManager.Instance?.AllCharacters ?? [];
        if (_characters.Length == 0)
        {
            Log.Error("[CharacterSelectUI] Нет CharacterData! Проверь CharacterBonusManager.");
            return;
        }
        // The summary comes first: card marks, prices and the podiums' skins are all worked out
        // from it.
        RefreshMainMeta();
        InitSlots();
        InitPodiumSkins();
        // Without a save, or with a class that isn't in the list, the index is -1 and Max turns it
        // into the first class.
        SelectCharacter(Math.Max(0, IndexOfClass(HasSave ? _mainMeta!.skinId : null)));
        if (IsSaveUnreadable)
            AskAboutUnreadableSave(null);
    }

    public void SelectCharacter(int index)
    {
        // An index outside the list is ignored, and the earlier selection stays.
        if (_characters.ElementAtOrDefault(index) is not { } character)
            return;
        (_selectedIndex, _selectedSkinId) = (index, PreviewSkinFor(character.characterId));
        // While the character screen is open the committed pair stays as it was; the difference is
        // what lets the screen's button tell Select from Selected.
        if (!IsScreenOpen)
            MarkSelectionCommitted();
        for (var i = 0; i < characterSlots.Length; i++)
            characterSlots[i].SetSelected(i == index);
        ShowPodiums();
        cameraDirector.FocusCharacter(index);
        // The strip must be given the class before UpdateDetailPanel runs, which counts the skins
        // from the strip's cards.
        skinStrip.Show(character.characterId, _selectedSkinId, GetCardState, OnSkinCardSelected);
        UpdateDetailPanel();
    }

    /// <summary>To the class beside the selected one, round and round.</summary>
    public void StepCharacter(int step)
    {
        // The added length keeps the remainder from going negative: from 0 of 4 a step of -1 gives
        // (0 - 1 + 4) % 4 = 3. This holds for steps down to minus the length.
        if (_characters.Length > 0)
            SelectCharacter((_selectedIndex + step + _characters.Length) % _characters.Length);
    }

    /// <summary>To the skin beside the selected one, round and round.</summary>
    public void StepSkin(int step)
    {
        if (ListedSkins() is not { Count: > 0 } skins)
            return;
        // A skin that isn't listed has index -1, so a step of 1 lands on the first card.
        var next = skins[(skins.IndexOf(SelectedSkin!) + step + skins.Count) % skins.Count];
        // OnSkinCardSelected doesn't touch the strip's mark, so it is moved here.
        skinStrip.SetSelected(next.skinId);
        OnSkinCardSelected(next);
    }

    private void RefreshMainMeta()
    {
        _mainMeta = CharacterSelectBootstrap.FindMainMeta(bootstrap.GetSlotsMeta());
        // Slot files exist, yet no existing save was found in the summary. It is set before
        // OnSaveRead is raised, so listeners see both values up to date.
        IsSaveUnreadable = !HasSave && CharacterSelectBootstrap.HasSlotFiles;
        OnSaveRead.Raise();
    }

    private void InitSlots()
    {
        for (var i = 0; i < Math.Min(characterSlots.Length, _characters.Length); i++)
        {
            // Setup also clears the card's selection, so a caller must select a class afterwards.
            characterSlots[i].Setup(_characters[i], MetaForClass(_characters[i].characterId), SelectCharacter, i);
            ApplyPriceToSlot(characterSlots[i], _characters[i]);
        }
    }

    private void InitPodiumSkins()
    {
        foreach (var podium in characterPodiums)
        {
            podium.SetSharedIdleClip(stageIdleClip);
            if (_characters.ElementAtOrDefault(podium.CharacterIndex) is { } character)
                podium.ShowSkin(PreviewSkinFor(character.characterId));
        }
    }

    /// <summary>
    /// Cards hold text that is already translated, so they are filled again. SelectCharacter then
    /// restores the mark that Setup cleared and rewrites the details.
    /// </summary>
    private void Translate()
    {
        InitSlots();
        SelectCharacter(_selectedIndex);
    }

    private void ShowPodiums()
    {
        foreach (var podium in characterPodiums)
        {
            var isChosen = podium.CharacterIndex == _selectedIndex;
            podium.SetSelected(isChosen && !singleStage);
            // On a single stage or in the character screen only the chosen podium is shown;
            // otherwise all of them are.
            podium.SetShown(isChosen || !(singleStage || IsScreenOpen));
        }
        var chosen = Array.Find(characterPodiums, podium => podium.CharacterIndex == _selectedIndex);
        // The marker is let go in the character screen, and also when no podium stands for the
        // class.
        selectionMarker.AttachTo(IsScreenOpen ? null : chosen?.Node);
        chosen?.ShowSkin(_selectedSkinId);
    }

    private void OnSkinCardSelected(SkinData? skin)
    {
        // A card of another class is ignored, or the skin and the class would no longer belong
        // together.
        if (skin is null || skin.classId != SelectedCharacter?.characterId)
            return;
        // Remembered by class, so the skin is still chosen after looking at another class and
        // coming back.
        _previewByClass[skin.classId] = _selectedSkinId = skin.skinId;
        if (!IsScreenOpen)
            MarkSelectionCommitted();
        ShowPodiums();
        UpdateDetailPanel();
    }

    /// <summary>
    /// The skin picked in this menu wins, then the saved one if it belongs to the class, then the
    /// class's default.
    /// </summary>
    private string PreviewSkinFor(string classId) =>
        _previewByClass.GetValueOrDefault(classId) is { Length: > 0 } looked ? looked
        : SkinManager.ResolveClassId(SavedSkinId) == classId ? SavedSkinId
        : SkinManager.DefaultSkinFor(classId);

    /// <summary>
    /// Stepping and counting follow the order of the cards in the strip.
    /// </summary>
    private List<SkinData> ListedSkins() => [.. skinStrip.cards.Select(static card => card.Data!)];

    /// <summary>
    /// No skin counts as not locked, so callers that need a skin must test for null themselves.
    /// </summary>
    private bool IsSkinLocked(SkinData? skin) => skin is not null && !SkinManager.IsOwnedByMeta(skin, _mainMeta);

    /// <summary>
    /// Only the saved class gets the entry; the others get null and show no save mark.
    /// </summary>
    private SlotMetaEntry? MetaForClass(string classId) => HasSave && _mainMeta!.skinId == classId ? _mainMeta : null;

    private int IndexOfClass(string? classId) => Array.FindIndex(_characters, character => character.characterId == classId);
}
