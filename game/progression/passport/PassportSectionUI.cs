/*
 * Holds one titled group of stat cards. Setup picks the ids of its kind, places a card for each
 * and passes their clicks on; Refresh then rereads title, visibility and values from
 * PassportStats, so Setup has to come first.
 */
namespace Quarnby;

/// <summary>A heading of the passport with its cards.</summary>
public sealed class PassportSectionUI : Widget
{
    public const int Columns = 4;
    public const float Padding = 16,
        Spacing = 10,
        TitleH = 30;

    public static readonly string[] Ids = Enum.GetNames<PassportStatSection>();

    public Label titleText = null!;
    public PassportStatCardUI cardTemplate = null!;

    /// <summary>Below 0 the object's name says which section it is.</summary>
    public int sectionIndex = -1;

    /// <summary>
    /// Empty means not set up yet.
    /// </summary>
    private readonly List<PassportStatCardUI> _cards = new(12);

    public PassportStatSection Kind { get; private set; }
    public IReadOnlyList<PassportStatCardUI> Cards => _cards;

    /// <summary>
    /// An index set in the layout wins; otherwise the object's name decides, and -1 means neither
    /// fits.
    /// </summary>
    public int DesignIndex =>
        (uint)sectionIndex < PassportStats.SectionCount
            ? sectionIndex
            : PassportStats.SectionIndexFromId(PassportStats.IdFromObjectName(Node.Name, PassportStats.SectionPrefix));

    /// <summary>Only the first call counts.</summary>
    public void Setup(PassportStatSection kind, Action<string> onClicked)
    {
        // A repeated run would place the cards again and listen twice to each click.
        if (_cards.Count > 0)
            return;
        Kind = kind;
        var ids = PassportStats.GetIds(kind);
        foreach (var (card, index, isCopy) in PassportParts.Place(Node, cardTemplate, PassportStats.CardPrefix, ids, IndexOf))
        {
            card.Bind(ids[index], PassportStats.GetTarget(ids[index]) != PassportStatTarget.None, isCopy);
            Listen(card.OnClicked, onClicked);
            _cards.Add(card);
        }

        // Compares exactly: an id taken from an object name is already lower case, but a statId
        // set by hand must match as written.
        int IndexOf(PassportStatCardUI card) => Array.IndexOf(ids, card.DesignId);
    }

    public void SetTitle(string text) => titleText.Text = text;

    public void Refresh()
    {
        SetTitle(PassportStats.GetSectionTitle(Kind));
        foreach (var card in _cards)
        {
            // Worked out at each refresh, so a card hidden by IsVisible can appear later, while
            // one switched off in the layout never does.
            card.Node.IsActive = !card.HiddenByDesign && PassportStats.IsVisible(card.Id);
            if (card.Node.IsActive)
                card.Set(PassportStats.GetLabel(card.Id), PassportStats.GetValue(card.Id));
        }
    }
}
