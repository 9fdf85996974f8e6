namespace Quarnby;

public sealed class ToolSaveData
{
    public List<ToolInstanceSaveData> tools = [];
    public int[] equipped = [-1, -1]; // by kind, the index in tools; written, never read
    public bool[] starterGranted = [false, false]; // by kind
}
