namespace Quarnby;

[Pending]
public sealed class FtueNeedHints : Manager<FtueNeedHints>, ISaved<FtueHintsSaveData>
{
    public static event Action? OnActiveHintChanged
    {
        add { }
        remove { }
    }

    public void LoadFromSave(FtueHintsSaveData? record) { }

    public FtueHintsSaveData GetSaveData() => new();
}
