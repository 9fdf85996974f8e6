/*
 * Hangs a copy of the prop on a holder node under the hand bone, and takes it away when the use is
 * over. AttachProp runs at each start; ReleaseProp sets the time of removal, which Frame checks
 * through RemovePropWhenDue while nothing plays. The holder is kept for later uses and moved back
 * under this node between them.
 */
namespace Quarnby;

// The bottle or cigarette in the hand.
public sealed partial class PlayerConsumeAnimator
{
    public string propBone = "RightHand";

    /// <summary>It stays while the hand sinks.</summary>
    public float propHideDelay = 0.6f;

    private Node? _propHolder,
        _prop;
    private PropOffsets _offsets = new(default, default, 1);
    private double _propHideAt;

    /// <summary>The tree must not be changed while it is switched off.</summary>
    private bool _disabling;

    public Node? PropHolder => _propHolder.Live;

    private readonly record struct PropOffsets(Vector3 Position, Vector3 Euler, float Scale);

    private void AttachProp(Node? source, PropOffsets offsets)
    {
        // The prop of the last use may still be waiting out its delay.
        RemoveProp();
        if (source is null)
            return;
        // A scale of 0.01 or less counts as not set and becomes 1.
        _offsets = offsets.Scale > 0.01f ? offsets : offsets with { Scale = 1 };
        if (!PlaceHolder())
        {
            Log.Warning($"{Tag} Нет кости {propBone} (не Humanoid?) — предмет в руку не прицеплен", this);
            return;
        }
        _prop = source.Copy(_propHolder);
        (_prop.Name, _prop.IsActive) = (source.Name, true);
        // A held prop must not collide with the player or the world.
        foreach (var collider in _prop.GetAllInChildren<Collider>(evenInactive: true))
            collider.IsEnabled = false;
    }

    /// <summary>
    /// Also called with a prop in hand, after new offsets or a new figure; a lost holder is made
    /// anew. False when the bone isn't found.
    /// </summary>
    private bool PlaceHolder()
    {
        if (animator.Live?.Bone(propBone) is not { } bone)
            return false;
        _propHolder = PropHolder ?? new("ConsumePropHolder", Node);
        ConsumePropUtil.PlaceHolder(_propHolder, bone, _offsets.Position, _offsets.Euler, _offsets.Scale);
        return true;
    }

    private void ReleaseProp(float after)
    {
        _propHideAt = Time.Now + after;
        // With a delay of 0 the prop goes within this call, without waiting for the next frame.
        RemovePropWhenDue();
    }

    private void RemovePropWhenDue()
    {
        if (_prop is not null && Time.Now >= _propHideAt)
            RemoveProp();
    }

    private void RemoveProp()
    {
        // On deactivation the prop is just destroyed, and the holder stays under the bone.
        if (!_disabling)
        {
            _prop.Live?.IsActive = false;
            PropHolder?.SetParent(Node, keepPlace: false);
        }
        _prop.Live?.Destroy();
        _prop = null;
    }
}
