/*
 * Keeps two separate states: a locked tile stays on show, while an unavailable one is switched
 * off. A press goes through Answer, which looks at the lock at that moment, so locking or
 * unlocking needs no new subscription. Until SetUnlocked is called, a press counts as one on a
 * locked tile.
 */
namespace Quarnby;

/// <summary>The tile of an app. A locked one is dimmed, and answers a press with its own event.</summary>
public sealed class PhoneAppEntry : Widget
{
    public Button button = null!;
    public Image iconImage = null!;
    public Label labelText = null!;
    public AlphaGroup canvasGroup = null!;
    public Node lockOverlay = null!;
    public Label lockHintText = null!;
    public float lockedAlpha = 0.4f,
        unlockedAlpha = 1;

    public Signal OnClicked { get; } = new();
    public Signal<PhoneAppEntry> OnLockedClicked { get; } = new();

    public bool IsUnlocked { get; private set; }
    /// <summary>
    /// Remembered apart from the node's active state, which the search switches too: it reads this
    /// to keep an unavailable tile hidden when the query is cleared.
    /// </summary>
    public bool IsAvailable { get; private set; } = true;
    public string? LockHintKey { get; private set; }
    public Button ButtonRef => button;
    public Label LabelRef => labelText;

    protected override void Prepare() => Listen(button.Clicked, Answer);

    public void SetUnlocked(bool isUnlocked)
    {
        IsUnlocked = isUnlocked;
        canvasGroup.Alpha = isUnlocked ? unlockedAlpha : lockedAlpha;
        lockOverlay.IsActive = !isUnlocked;
    }

    public void SetAvailable(bool isAvailable) => Node.IsActive = IsAvailable = isAvailable;

    public void SetLabelKey(string key) => LocalizedText.Attach(labelText, key);

    public void SetLockHint(string? locKey, string? shortLocKey = null)
    {
        LockHintKey = locKey;
        // The overlay takes the short key if there is one, else the full one, which LockHintKey
        // keeps in either case. With neither, the label's text is left as it was.
        if ((string.IsNullOrEmpty(shortLocKey) ? locKey : shortLocKey) is { Length: > 0 } caption)
            LocalizedText.Attach(lockHintText, caption);
    }

    private void Answer()
    {
        if (IsUnlocked)
            OnClicked.Raise();
        else
            OnLockedClicked.Raise(this);
    }
}
