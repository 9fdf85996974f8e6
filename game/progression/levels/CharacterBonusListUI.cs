namespace Quarnby;

/// <summary>A row for each bonus of a class.</summary>
public sealed class CharacterBonusListUI : Widget
{
    public RowList<CharacterBonusRowUI> rows = null!;
    public BonusIconLibrary? iconLibrary;
    public bool useFullNames;

    /// <summary>Green for what helps the player, red for what doesn't.</summary>
    public bool semanticColors = true;

    public void Show(CharacterBonusEntry[]? entries) =>
        rows.Show(entries ?? [], (row, entry) => row.Set(iconLibrary?.GetIcon(entry.type), TextOf(entry)));

    private string TextOf(CharacterBonusEntry entry)
    {
        var name = useFullNames
            ? CharacterBonusFormatter.GetBonusTypeName(entry.type)
            : CharacterBonusFormatter.GetBonusTypeShortName(entry.type);
        var text = CharacterBonusFormatter.Line(name, entry.percent);
        return semanticColors ? $"<color={CharacterBonusFormatter.GetBonusColorSemantic(entry.type, entry.percent)}>{text}</color>" : text;
    }
}
