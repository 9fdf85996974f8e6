/*
 * Keeps one row per shown message in _rows, oldest first, and holds the scroll position steady
 * while the list changes. RebuildRows makes the whole list anew, Append adds one message, and both
 * fill rows through AddRow and Fill. Scrolling to the bottom or keeping the place goes through
 * Unseen, the distance from the bottom, because that stays meaningful when rows leave at the top
 * or the visible area shrinks.
 */
namespace Quarnby;

// The list of messages, and where it is scrolled to.
public sealed partial class ChatPanelUI
{
    private const float StickToBottomThreshold = 80;
    private const int MaxRows = 60;

    public ScrollView scrollRect = null!;

    /// <summary>Hidden; the rows stand beside it.</summary>
    public ChatMessageRowUI rowTemplate = null!;

    private readonly List<ChatMessageRowUI> _rows = [];

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<ChatMessageRowUI> Rows => _rows;

    /// <summary>Units of the list that lie below what is seen.</summary>
    private float Unseen
    {
        // 0 is the very bottom. With a range of 1000 and an offset of 940, 60 units are unseen;
        // setting 0 moves the offset to 1000.
        get => scrollRect.Range.Y - scrollRect.Offset.Y;
        set => scrollRect.Offset = new(0, scrollRect.Range.Y - value);
    }

    public void JumpToMessage(string? key)
    {
        if (!string.IsNullOrEmpty(key) && !FocusMessage(key))
            ShowFeedback(Loc.GetOr("chat_reply_original_gone", "Исходное сообщение уже не в истории"));
    }

    private void RebuildRows()
    {
        while (_rows.Count > 0)
            RemoveOldestRow();
        foreach (var message in IsAvailable ? Chat!.Messages : [])
            AddRow(message);
        statusText.Node.IsActive = _rows.Count == 0;
        statusText.Text = IsAvailable
            ? Loc.GetOr("chat_empty", "Пока тихо — напишите первым!")
            : Loc.GetOr("chat_unavailable", "Чат недоступен.\nПроверьте соединение.");
        ScrollToBottom();
    }

    private void Append(ChatManager.ChatMessage message)
    {
        // Read before the row is added, which lengthens the list. At 60 unseen units the view
        // follows the new message, at 300 it stays, unless the player wrote the message himself.
        var follows = Chat!.IsOwn(message) || Unseen <= StickToBottomThreshold;
        statusText.Node.IsActive = false;
        AddRow(message);
        Chat.MarkAllRead();
        // Measured with the new row in and the oldest still there: dropping a row at the top
        // shortens the range but not what lies below, so restoring this value keeps the same
        // messages in sight.
        var unseen = Unseen;
        if (_rows.Count > MaxRows)
            RemoveOldestRow();
        if (follows)
            ScrollToBottom();
        else
            Unseen = unseen;
    }

    private void AddRow(ChatManager.ChatMessage message)
    {
        var row = rowTemplate.Node.Copy(rowTemplate.Node.Parent).Get<ChatMessageRowUI>()!;
        row.Node.IsActive = true;
        _rows.Add(row);
        Fill(row, message);
    }

    private void Fill(ChatMessageRowUI row, ChatManager.ChatMessage message) =>
        row.SetData(message, Chat!.IsOwn(message), Chat.IsBlocked(message.u), ShowOnlyActionsOf, BeginReply, JumpToMessage, Complain);

    private void RemoveOldestRow()
    {
        // It would keep its place until the end of the frame.
        _rows[0].Node.IsActive = false;
        _rows[0].Node.Destroy();
        _rows.RemoveAt(0);
    }

    private void HideAuthor(string uid)
    {
        foreach (var row in _rows.Where(row => row.Message!.u == uid))
            Fill(row, row.Message!);
    }

    private void ShowOnlyActionsOf(ChatMessageRowUI chosen)
    {
        foreach (var row in _rows.Where(row => row != chosen))
            row.HideActions();
        scrollRect.Show(chosen.Node.Rect);
    }

    private bool FocusMessage(string key)
    {
        if (_rows.Find(row => row.Message!.key == key) is not { } found)
            return false;
        var (row, list) = (found.Node.Rect, scrollRect.Content!);
        // Puts the row's centre in the middle of the view: 700 units below the list's top in a
        // view 400 high gives an offset of 500.
        var belowTop = list.LocalArea.Max.Y - row.ToOther(list, row.LocalArea.Centre).Y;
        scrollRect.StopMovement();
        scrollRect.Offset = new(0, belowTop - (list.Parent!.Height / 2));
        found.Flash();
        return true;
    }

    private void ScrollToBottom()
    {
        scrollRect.StopMovement();
        Unseen = 0;
    }

    /// <summary>It takes its room from the list, whose lowest messages stay in sight.</summary>
    private void ShowBelowList(Node strip, bool isShown)
    {
        if (strip.IsActive == isShown)
            return;
        var unseen = Unseen;
        strip.IsActive = isShown;
        scrollRect.StopMovement();
        Unseen = unseen;
    }
}
