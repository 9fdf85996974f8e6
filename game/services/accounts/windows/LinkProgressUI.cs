namespace Quarnby;

/// <summary>Says what the linking of an account is waiting for.</summary>
public sealed class LinkProgressUI : PromptPanel
{
    public Label messageText = null!;

    protected override bool IsDue => GuestAccountLinker.Instance?.BusyText is not null;

    protected override void Frame()
    {
        base.Frame();
        if (IsOpen && GuestAccountLinker.Instance?.BusyText is { } text)
            messageText.Text = text;
    }
}
