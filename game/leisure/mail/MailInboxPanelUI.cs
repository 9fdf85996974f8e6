using static Quarnby.MailboxManager;

namespace Quarnby;

/// <summary>The player's letters, the newest first. Opening it reads them all; those that were new stay marked until it closes.</summary>
public sealed partial class MailInboxPanelUI : WindowPanel<MailInboxPanelUI>
{
    public Label subtitleText = null!;
    public VirtualListUI list = null!;

    /// <summary>Stands in place of the list, with <see cref="emptyText"/> in it.</summary>
    public Node emptyRoot = null!;
    public Label emptyText = null!;
    public Label hintText = null!;
    public Color rowColor = new(1, 1, 1, 0.06f);
    public Color rowUnreadColor = new(0.95f, 0.76f, 0.24f, 0.14f);
    public Color rowFocusColor = new(0.3f, 0.87f, 0.42f, 0.18f);

    private readonly List<Letter> _visible = [];
    private readonly HashSet<string> _unreadAtOpen = [];
    private string _focusKey = "";

    public Label titleText => window.title;

    private static MailboxManager? Mail => MailboxManager.Instance;

    protected override void Prepare() => list.Init(BindRow);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Mail?.OnLetterAdded, LetterAdded);
        events.Listen(Mail?.OnLetterRemoved, Changed);
        events.Listen(Mail?.OnAvailabilityChanged, Changed);
        events.Listen(Mail?.OnHistoryCleared, Rebuild);
        events.Listen(Mail?.OnFilterChanged, Rebuild);
        events.Listen(ApartmentManager.Instance?.OnUnitsUpdated, Rebuild);
    }

    public static void Show() => Ensure()?.Open();

    public static void OpenAtLetter(string? key) => Ensure()?.Open(key);

    public void Open(string? focusKey = null)
    {
        _focusKey = focusKey ?? "";
        ShowWindow();
        _unreadAtOpen.Clear();
        if (Mail is { } mail)
        {
            _unreadAtOpen.UnionWith(mail.Letters.Where(mail.IsUnread).Select(static letter => letter.key));
            mail.MarkAllRead();
        }
        Rebuild(resetScroll: true);
        Focus();
        // A sender's flat is taken from the house's list, and he may have moved in just before he wrote.
        ApartmentManager.Instance?.RefreshUnits(force: _unreadAtOpen.Count > 0);
    }

    private void LetterAdded(Letter letter)
    {
        _unreadAtOpen.Add(letter.key);
        Mail?.MarkAllRead();
        Rebuild();
    }

    private void Changed<T>(T change) => Rebuild();

    private void Rebuild() => Rebuild(resetScroll: false);

    private void Rebuild(bool resetScroll)
    {
        _visible.Clear();
        if (Mail is { } mail)
            _visible.AddRange(mail.Letters.Where(letter => !mail.IsBlocked(letter.f)).Reverse());
        var isAvailable = Mail is { IsAvailable: true };
        subtitleText.Text = isAvailable ? Loc.GetOr("mail_inbox_count_fmt", "Писем: {0}", _visible.Count) : MailTexts.Offline;
        emptyText.Text = isAvailable
            ? Loc.GetOr("mail_inbox_empty", "Писем пока нет. Соседи найдут вас в списке жильцов")
            : MailTexts.Offline;
        emptyRoot.IsActive = _visible.Count == 0;
        list.SetCount(_visible.Count, resetScroll && (list.Count != _visible.Count || _unreadAtOpen.Count > 0));
    }

    private void Focus()
    {
        if (_focusKey.Length == 0)
            return;
        if (_visible.FindIndex(letter => letter.key == _focusKey) is >= 0 and var index)
            list.ScrollToIndex(index);
        else
            HudHintToastUI.Instance?.Show(Loc.GetOr("mail_inbox_not_found", "Письмо уже не в ящике"));
    }

    private void BindRow(int index, Node row)
    {
        var letter = _visible[index];
        var color =
            letter.key == _focusKey ? rowFocusColor
            : _unreadAtOpen.Contains(letter.key) ? rowUnreadColor
            : rowColor;
        row.Get<MailRowUI>()!.Show(letter, color);
    }
}
