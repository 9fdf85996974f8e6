namespace Quarnby;

/// <summary>On the drawn part of a thing: when the thing is put somewhere else, this part follows softly.</summary>
public sealed class ModelGlide : Component
{
    private const float Seconds = 0.22f;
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
        if (!Node.IsActiveInTree || !GraphicsSettings.CanDraw) return;
        _leftFrom = Node.Parent?.Parent;
        _position = _leftFrom?.ToLocal(Node.Position) ?? Node.Position;
        _rotation = _leftFrom is null ? Node.Rotation : Maths.Then(Node.Rotation, Quaternion.Inverse(_leftFrom.Rotation));
        _time = -after;
        IsEnabled = true;
    }

    protected override void LateFrame()
    {
        _time += Time.Delta;
        if (_time >= Seconds || Node.Parent is not { } thing)
        {
            Node.SetLocalPlace(Vector3.Zero, Quaternion.Identity);
            IsEnabled = false;
            return;
        }
        var share = Maths.SmoothStep(0, Seconds, _time);
        var from = _leftFrom.Live;
        var (start, end) = (from?.ToWorld(_position) ?? _position, thing.Position);
        var rotation = Quaternion.Slerp(from is null ? _rotation : Maths.Then(_rotation, from.Rotation), thing.Rotation, share);
        var lift = Arc * Vector3.Distance(start, end) * MathF.Sin(share * MathF.PI);
        Node.SetPlace(Vector3.Lerp(start, end, share) + new Vector3(0, lift, 0), rotation);
    }
}
