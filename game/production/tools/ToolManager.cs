namespace Quarnby;

[Pending]
public sealed class ToolManager : Manager<ToolManager>, ISaved<ToolSaveData>
{
    public void LoadFromSave(ToolSaveData? record) { }

    public ToolSaveData GetSaveData() => new();
}
