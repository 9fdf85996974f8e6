namespace Quarnby;

public sealed class MiniFactorySaveData
{
    public List<int> inputTypes = [];
    public List<int> inputCounts = [];
    public List<int> outputTypes = [];
    public List<int> outputCounts = [];

    /// <summary>The head first.</summary>
    public List<MiniFactoryJobSaveData> jobs = [];

    /// <summary>The moment up to which the work is done.</summary>
    public long lastSaveUnixTime;
}
