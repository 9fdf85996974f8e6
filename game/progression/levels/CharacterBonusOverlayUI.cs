namespace Quarnby;

/// <summary>The player's class on the HUD; it unfolds to its bonuses.</summary>
public sealed class CharacterBonusOverlayUI : Widget
{
    public Node compactRoot = null!;
    public Image characterIcon = null!;
    public Label characterNameText = null!;
    public Button toggleButton = null!;
    public Node expandedRoot = null!;
    public Label bonusListText = null!;
    public bool startExpanded;

    private bool _isExpanded;

    protected override void Prepare()
    {
        Listen(toggleButton.Clicked, ToggleExpanded);
        _isExpanded = startExpanded;
        Listen(LocalizationManager.OnLanguageChanged, Refresh);
    }

    protected override void Started() => Refresh();

    public void Refresh()
    {
        var character = CharacterBonusManager.Instance?.ActiveCharacter;
        compactRoot.IsActive = character is not null;
        expandedRoot.IsActive = character is not null && _isExpanded;
        if (character is null)
            return;
        characterIcon.Sprite = character.icon;
        characterIcon.Node.IsActive = characterIcon.Sprite is not null;
        characterNameText.Text = character.LocalizedName;
        bonusListText.Text = CharacterBonusFormatter.FormatBonusListSemantic(character.bonuses);
    }

    public void ToggleExpanded() => expandedRoot.IsActive = _isExpanded = !_isExpanded;
}
