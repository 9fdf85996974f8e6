namespace Quarnby;

// From what is looked at to what is chosen, and into the save.
public sealed partial class CharacterSelectUI
{
    private int _committedIndex = -1;
    private string _committedSkinId = "";
    private bool _persistPending;
    private int _openClassIndex = -1;

    public void HandlePodiumTap(int index) => OpenCharacterScreenAt(index);

    public void OpenCharacterScreen() => OpenCharacterScreenAt(-1);

    public void MarkSelectionCommitted()
    {
        (_committedIndex, _committedSkinId) = (_selectedIndex, _selectedSkinId);
        // Who enters the game another way than by "continue" takes this skin along.
        bootstrap.SetPendingMenuSkin(IsSkinLocked(SelectedSkin) || _selectedSkinId == SavedSkinId ? "" : _selectedSkinId);
    }

    private void OpenCharacterScreenAt(int index)
    {
        if (IsScreenOpen)
        {
            SelectCharacter(index);
            return;
        }
        _openClassIndex = index;
        characterScreen.Open();
    }

    private void HandleScreenOpened()
    {
        var index = _openClassIndex >= 0 ? _openClassIndex : _committedIndex;
        _openClassIndex = -1;
        SelectCharacter(index >= 0 && index < _characters.Length ? index : 0);
    }

    private void HandleScreenBack()
    {
        if (podiumClickDetector.ClickEnabled)
            CloseScreen();
    }

    private void HandleScreenSelect()
    {
        if (OwnedSkinOrPurchase() is null)
            return;
        CommitPreview();
        if (characterScreen.CloseOnSelect)
            CloseScreen();
        UpdateDetailPanel();
    }

    private void CloseScreen()
    {
        characterScreen.Close();
        ShowCommitted();
    }

    private void ShowCommitted()
    {
        ResetPreviewsToCommitted();
        SelectCharacter(_committedIndex);
    }

    private void ResetPreviewsToCommitted()
    {
        _previewByClass.Clear();
        if (_characters.ElementAtOrDefault(_committedIndex) is { } character && _committedSkinId.Length > 0)
            _previewByClass[character.characterId] = _committedSkinId;
        InitPodiumSkins();
    }

    private void CommitPreview()
    {
        if (SelectedCharacter is null || _selectedSkinId.Length == 0)
            return;
        MarkSelectionCommitted();
        TryPersistCommitted();
    }

    private void TryPersistCommitted()
    {
        ClearPersistPending();
        if (!HasSave || _committedSkinId.Length == 0 || _committedSkinId == SavedSkinId)
            return;
        if (!bootstrap.CanWriteSaveFromMenu)
        {
            _persistPending = true;
            bootstrap.SetPendingMenuSkin(_committedSkinId);
        }
        else if (bootstrap.EquipSkinFromMenu(_committedSkinId, out var failKey))
            RefreshSaveInfo();
        else
            Log.Warning($"[CharacterSelectUI] Скин {_committedSkinId} не записан в сейв: {failKey}");
    }

    private void ClearPersistPending()
    {
        _persistPending = false;
        bootstrap.SetPendingMenuSkin("");
    }

    private void AdoptSavedSelection()
    {
        var index = IndexOfClass(SkinManager.ResolveClassId(SavedSkinId));
        if (index < 0 || (index == _committedIndex && SavedSkinId == _committedSkinId))
            return;
        (_committedIndex, _committedSkinId) = (index, SavedSkinId);
        if (!IsScreenOpen)
            ShowCommitted();
    }

    /// <summary>The selected skin, if it may be worn. A locked one is offered instead.</summary>
    private SkinData? OwnedSkinOrPurchase()
    {
        if (SelectedCharacter is null)
            return null;
        if (SelectedSkin is not { } skin)
        {
            Log.Warning($"[CharacterSelectUI] Скин '{_selectedSkinId}' не найден в каталоге");
            return null;
        }
        if (!IsSkinLocked(skin))
            return skin;
        OnBuySkinClicked(skin);
        return null;
    }
}
