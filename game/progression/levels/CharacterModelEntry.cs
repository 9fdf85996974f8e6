namespace Quarnby;

/// <summary>The figure of one class, and where it holds what it carries.</summary>
[Authored]
public sealed class CharacterModelEntry
{
    public string characterId = "";
    public Node? modelRoot;
    public Rig? avatar;
    public Node? carrySocket;
    public Node? canisterSocket;
    public Vector3 barrelPositionOffset = new(0, 0, 0.5f);
    public Vector3 barrelEulerOffset;
    public Vector3 canisterPositionOffset = new(0, 0, 0.4f);
    public Vector3 canisterEulerOffset;
}
