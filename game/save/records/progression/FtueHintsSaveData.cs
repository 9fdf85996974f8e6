namespace Quarnby;

public sealed class FtueHintsSaveData
{
    public List<string> shownHintIds = [];

    /// <summary>Parts of the HUD that joined without their hint.</summary>
    public List<string> knownHudIds = [];
}
