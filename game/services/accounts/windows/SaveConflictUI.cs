namespace Quarnby;

/// <summary>This computer's game or the server's? Put off, the question comes again with the next scene, or from the settings.</summary>
public sealed class SaveConflictUI : PromptPanel
{
    public SaveCardUI localCard = null!;
    public SaveCardUI cloudCard = null!;
    public Label errorText = null!;

    protected override bool IsDue => CloudSaveManager.Instance?.Conflict is not null;

    // The second half of a double click on the window before must not choose a game.
    protected override WindowFade Fade => new(In: 0.4f, Out: 0, LocksWhileComing: true);

    protected override void Prepare()
    {
        Listen(localCard.keepButton.Clicked, () => Choose(keepsLocal: true));
        Listen(cloudCard.keepButton.Clicked, () => Choose(keepsLocal: false));
    }

    public override void Open()
    {
        if (CloudSaveManager.Instance?.Conflict is { } conflict)
            Open(SaveCopy.OnDisk(conflict.SlotId)?.Data ?? new(), conflict.Cloud.Data);
    }

    public void Open(SaveData local, SaveData cloud)
    {
        ShowWindow();
        localCard.Show(local);
        cloudCard.Show(cloud);
        errorText.Node.IsActive = false;
        // It comes unasked, perhaps in the middle of other keys.
        StartKeysAt(closeButton);
    }

    private void Choose(bool keepsLocal)
    {
        CloudSaveManager.Instance?.Conflict?.Choose(keepsLocal);
        errorText.Node.IsActive = IsDue;
    }
}
