namespace Quarnby;

/// <summary>A pack of one resource.</summary>
public class CargoPack : Haulable
{
    private const float ImpactMinVelocity = 2.5f;
    private const float LoudestImpactVelocity = 10;
    private const float ImpactCooldown = 0.4f;
    private const float DefaultPackMass = 25;

    /// <summary>How a certain skin or character holds the pack.</summary>
    public readonly record struct CharacterHandOffset(string CharacterId, Vector3 PositionOffset, Vector3 EulerOffset);

    public ResourceType resourceType = ResourceType.Oil;
    public int unitsInPack = 1;

    private double _lastImpactTime = -10;

    public virtual ResourceType CargoType => resourceType;
    public virtual int Units => Math.Max(1, unitsInPack);

    /// <summary>In the hands, on top of the socket's own place; for those who have no entry in the list.</summary>
    public Vector3 HandPositionOffset { get; set; }
    public Vector3 HandEulerOffset { get; set; }
    public List<CharacterHandOffset> PerCharacterHandOffsets { get; set; } = [];

    protected override void CollisionBegan(Collision collision)
    {
        if (IsLoaded || Get<Body>() is null or { IsKinematic: true })
            return;
        var speed = collision.RelativeVelocity.Length();
        if (speed < ImpactMinVelocity || Time.RealNow - _lastImpactTime < ImpactCooldown)
            return;
        _lastImpactTime = Time.RealNow;
        var strength = Maths.InverseLerp(ImpactMinVelocity, LoudestImpactVelocity, speed);
        GameSfx.Play3D("barrel_impact", Node.Position, 0.35f + (0.55f * strength));
    }

    public (Vector3 Position, Vector3 Angles) GetHandOffsetsForActiveCharacter() =>
        GetHandOffsetsFor(SkinManager.WornSkinId, ActiveCharacterId);

    /// <summary>The skin goes before the character.</summary>
    public (Vector3 Position, Vector3 Angles) GetHandOffsetsFor(string? skinId, string? characterId)
    {
        foreach (var id in (ReadOnlySpan<string?>)[skinId, characterId])
            if (FindHandOffset(id) is >= 0 and var found)
                return (PerCharacterHandOffsets[found].PositionOffset, PerCharacterHandOffsets[found].EulerOffset);
        return (HandPositionOffset, HandEulerOffset);
    }

    /// <summary>For the skin or character that is played now, or for all when there is none.</summary>
    public void SetHandOffsets(Vector3 position, Vector3 angles)
    {
        var id = SkinManager.WornSkinId is { Length: > 0 } skin ? skin : ActiveCharacterId;
        if (string.IsNullOrEmpty(id))
            (HandPositionOffset, HandEulerOffset) = (position, angles);
        else if (FindHandOffset(id) is >= 0 and var found)
            PerCharacterHandOffsets[found] = new(id, position, angles);
        else
            PerCharacterHandOffsets.Add(new(id, position, angles));
    }

    /// <summary>Gives a pack that was made for show what it needs to lie in the world and be picked up.</summary>
    public void EnsureWorldPickable()
    {
        if (Node.GetInChildren<Collider>(evenInactive: true) is null)
        {
            var bounds = TryComputeLocalBounds(Node, out var own) ? own : Bounds.Around(new(0, 0.4f, 0), new(0.8f));
            Node.Add<BoxCollider>(box => box.IsEnabled = false).Fit(bounds);
        }
        if (Get<Body>() is null)
            Node.Add<Body>(static body => (body.Mass, body.IsEnabled) = (DefaultPackMass, false));
        if (Get<Interactable>() is null)
            Node.Add<HarvestPackInteractable>();
    }

    /// <summary>The box around all that is drawn of a thing, in its own space.</summary>
    public static bool TryComputeLocalBounds(Node? root, out Bounds bounds)
    {
        bounds = Bounds.None;
        if (root.Live is not null && Matrix4x4.Invert(root!.Matrix, out var toRoot))
            foreach (var part in root.GetAllInChildren<ModelRenderer>(evenInactive: true))
                if (part.Model is { } model)
                    bounds = bounds.With(model.Bounds.Through(part.Node.Matrix * toRoot));
        if (!bounds.IsEmpty)
            return true;
        bounds = default;
        return false;
    }

    private static string? ActiveCharacterId => CharacterBonusManager.Instance?.ActiveCharacter?.characterId;

    protected override void Earn(PlayerLevelSystem levels, int amount) => levels.AddExp(amount, CargoType);

    private int FindHandOffset(string? id) =>
        string.IsNullOrEmpty(id) ? -1 : PerCharacterHandOffsets.FindIndex(entry => entry.CharacterId == id);
}
