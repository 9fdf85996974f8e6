namespace Quarnby;

/// <summary>On the drawn part of a thing: when the thing is put somewhere else, this part follows softly.</summary>
public sealed class ModelGlide : Component
{
    private const float LeastSeconds = 0.2f,
        SecondsPerMetre = 0.05f;

    /// <summary>Height of the way over what lies between, by its length.</summary>
    private const float Arc = 0.2f;

    private Node? _leftFrom;
    private Vector3 _position;
    private Quaternion _rotation;
    private float _time;

    protected override void Created() => IsEnabled = false;

    /// <summary>Call it before the move. The model stays where it is for a moment, with whatever carried it, and then goes over.</summary>
    public void Begin(float after = 0)
    {
        if (!Node.IsActiveInTree || !GraphicsSettings.CanDraw)
            return;
        _leftFrom = Node.Parent?.Parent;
        _position = _leftFrom?.ToLocal(Node.Position) ?? Node.Position;
        _rotation = _leftFrom is null ? Node.Rotation : Maths.Then(Node.Rotation, Quaternion.Inverse(_leftFrom.Rotation));
        _time = -after;
        IsEnabled = true;
    }

    protected override void LateFrame()
    {
        _time += Time.Delta;
        var (thing, from) = (Node.Parent!, _leftFrom.Live);
        var (start, end) = (from?.ToWorld(_position) ?? _position, thing.Position);
        var distance = Vector3.Distance(start, end);
        var share = Maths.SmoothStep(0, LeastSeconds + (SecondsPerMetre * distance), _time);
        if (share >= 1)
        {
            Node.SetLocalPlace(Vector3.Zero, Quaternion.Identity);
            IsEnabled = false;
            return;
        }
        var lift = new Vector3(0, Arc * distance * MathF.Sin(share * MathF.PI), 0);
        var turn = from is null ? _rotation : Maths.Then(_rotation, from.Rotation);
        Node.SetPlace(Vector3.Lerp(start, end, share) + lift, Quaternion.Slerp(turn, thing.Rotation, share));
    }
}
