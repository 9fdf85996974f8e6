namespace Quarnby;

/// <summary>A window that comes by itself when it falls due, in whichever scene that is, and goes when it no longer is.</summary>
public abstract class PromptPanel : WindowPanel
{
    private bool _wasDue;

    protected abstract bool IsDue { get; }

    public virtual void Open() => ShowWindow();

    protected override void Frame()
    {
        if (_wasDue == IsDue)
            return;
        _wasDue = !_wasDue;
        if (_wasDue)
        {
            Open();
            window.modal.LetKeysRest();
        }
        else
            Close();
    }
}
