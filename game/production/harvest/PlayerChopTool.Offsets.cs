namespace Quarnby;

// How the tool lies in the hand. The models are made for the socket, so only an unusual figure needs an entry.
public sealed partial class PlayerChopTool
{
    /// <param name="characterId">Of a skin or of a class.</param>
    public sealed record CharacterAxeOffset(string characterId, Vector3 positionOffset, Vector3 eulerOffset);

    public Vector3 localPositionOffset;
    public Vector3 localEulerOffset;
    public List<CharacterAxeOffset> perCharacterOffsets = [];
    public Vector3 pickaxePositionOffset;
    public Vector3 pickaxeEulerOffset;
    public List<CharacterAxeOffset> perCharacterPickaxeOffsets = [];

    public static string CurrentCharacterId => CharacterBonusManager.Instance?.ActiveCharacter?.characterId ?? "";
    public static string? CurrentSkinId => SkinManager.WornSkinId;

    public IReadOnlyList<CharacterAxeOffset> GetPerCharacterOffsets(HarvestToolKind kind) => ListOf(kind);

    /// <summary>The skin goes before the class.</summary>
    public void GetOffsetsFor(HarvestToolKind kind, string? skinId, string? classId, out Vector3 position, out Vector3 euler) =>
        (position, euler) =
            (Find(kind, skinId) ?? Find(kind, classId)) is { } entry ? (entry.positionOffset, entry.eulerOffset)
            : kind == HarvestToolKind.Pickaxe ? (pickaxePositionOffset, pickaxeEulerOffset)
            : (localPositionOffset, localEulerOffset);

    public void GetActiveOffsets(out Vector3 position, out Vector3 euler) =>
        GetOffsetsFor(ActiveKind, CurrentSkinId, CurrentCharacterId, out position, out euler);

    /// <summary>For the skin or class that is played now, or for all when there is none.</summary>
    public void SetActiveOffsets(Vector3 position, Vector3 euler)
    {
        var id = CurrentSkinId is { Length: > 0 } skin ? skin : CurrentCharacterId;
        if (id != "")
        {
            ListOf(ActiveKind).RemoveAll(entry => entry.characterId == id);
            ListOf(ActiveKind).Add(new(id, position, euler));
        }
        else if (ActiveKind == HarvestToolKind.Pickaxe)
            (pickaxePositionOffset, pickaxeEulerOffset) = (position, euler);
        else
            (localPositionOffset, localEulerOffset) = (position, euler);
        ApplyActiveOffsets();
    }

    public void ApplyActiveOffsets()
    {
        GetActiveOffsets(out var position, out var euler);
        _instance.Live?.Node.SetLocalPlace(position, Maths.FromAngles(euler.X, euler.Y, euler.Z));
    }

    private List<CharacterAxeOffset> ListOf(HarvestToolKind kind) =>
        kind == HarvestToolKind.Pickaxe ? perCharacterPickaxeOffsets : perCharacterOffsets;

    private CharacterAxeOffset? Find(HarvestToolKind kind, string? id) =>
        string.IsNullOrEmpty(id) ? null : ListOf(kind).Find(entry => entry.characterId == id);
}
