namespace Quarnby;

public sealed class FtueHintsSaveData
{
    public List<string> shownHintIds = [];
}
