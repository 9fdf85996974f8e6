/*
 * Moves and animates one person at their haunt. Begin has to run before the first Frame, because
 * it fills in the haunt and the animator that the rest reads. Unless the person sits, Move takes a
 * velocity from Away, or from Onward when nobody is in the way and the rest is over, and then
 * turns the body. Talk and Look follow and only set the animator. The methods work together
 * through times: Away and Onward push back _restsUntil, and Look sets _wavesUntil, which Talk
 * reads in the next frame.
 */
namespace Quarnby.Content;

/// <summary>Someone who stands or walks about. They change nothing in the game: they glance at the player, step aside, and go on.</summary>
internal sealed class Bystander : Component
{
    /// <summary>
    /// Pace and Leap are distances per second, TurnSpeed is degrees per second, and Rest is
    /// seconds.
    /// </summary>
    private const float Pace = 1.3f,
        Leap = 9,
        TurnSpeed = 260,
        Rest = 3;
    private const float PersonalSpace = 0.95f,
        FromVehicles = 3.4f,
        NoticesAt = 7,
        Turns = 6,
        WaveSeconds = 1.8f;

    /// <summary>
    /// Rays start this far above the feet, so what ends below 1.1 doesn't stop anybody.
    /// </summary>
    private static readonly Vector3 Chest = new(0, 1.1f, 0);

    private Haunt _haunt = null!;
    private Animator _animator = null!;
    private Node? _crate;
    /// <summary>
    /// True on the way to the other end, false on the way back. It starts false while the person
    /// stands at their place, so the first Onward counts as an arrival, flips it, shows a porter's
    /// crate and begins a rest.
    /// </summary>
    private bool _isBound;
    private float _restsUntil,
        _looksAhead,
        _heading,
        _gaze;
    private double _wavesUntil;

    /// <summary>Whoever they look at and make way for.</summary>
    public Node? Visitor { get; set; }

    public void Begin(Haunt haunt, Animator animator, Node? crate)
    {
        _haunt = haunt;
        _animator = animator;
        _crate = crate;
        _heading = haunt.Heading;
        Node.SetPlace(OnGround(haunt.Place), Maths.Yaw(haunt.Heading));
        animator.SetBool("IsSitting", haunt.Pastime == Pastime.Sit);
        ShowLoad();
        // Whoever is seen at once sits there already.
        animator.Update(1);
    }

    protected override void Frame()
    {
        if (_haunt.Pastime != Pastime.Sit)
            Move();
        Talk();
        Look();
    }

    /// <summary>
    /// Indoors the height of the haunt is kept, since the land's height would be wrong on a floor.
    /// </summary>
    private Vector3 OnGround(Vector3 place) => _haunt.IsIndoors ? place with { Y = _haunt.Place.Y } : Land.On(place.X, place.Z);

    private void Move()
    {
        var here = Node.Position;
        var wanted = Away(here);
        if (wanted == Vector3.Zero && Time.Now >= _restsUntil)
            wanted = Onward(here);
        if (wanted != Vector3.Zero)
        {
            here += wanted * Time.Delta;
            Node.Position = OnGround(here);
        }
        // Above a speed of 0.2 (squared: 0.04) they face the way they go. Standing still, someone
        // with a single place turns back to its heading, while a walker stays turned as they came.
        var heading =
            wanted.LengthSquared() > 0.04f ? Maths.HeadingOf(wanted)
            : _haunt.OtherEnd is null ? _haunt.Heading
            : _heading;
        var turn = Maths.DeltaAngle(_heading, heading);
        if (MathF.Abs(turn) < 0.1f)
            return;
        _heading += Math.Clamp(turn, -TurnSpeed * Time.Delta, TurnSpeed * Time.Delta);
        Node.Rotation = Maths.Yaw(_heading);
    }

    /// <summary>Out of the player's way, and faster out of the way of a vehicle.</summary>
    private Vector3 Away(Vector3 here)
    {
        if (Visitor.Live is not { } visitor)
            return default;
        // A visitor whose node has a parent counts as driving, which widens the distance from 0.95
        // to 3.4 and the speed from 1.3 to 9.
        var isDriving = visitor.Parent is not null;
        var from = (here - visitor.Position) with { Y = 0 };
        var distance = from.Length();
        if (distance > (isDriving ? FromVehicles : PersonalSpace))
            return default;
        // Renewed in each frame the visitor is near, so walking resumes three seconds after he has
        // gone, even if a wall kept the person from stepping aside.
        _restsUntil = (float)Time.Now + Rest;
        // Standing on the same spot leaves no direction to divide out, so x is taken.
        var way = distance < 0.01f ? Vector3.UnitX : from / distance;
        return Physics.Raycast(here + Chest, way, 0.5f) ? default : way * (isDriving ? Leap : Pace);
    }

    private Vector3 Onward(Vector3 here)
    {
        var goal = _isBound && _haunt.OtherEnd is { } end ? end : _haunt.Place;
        var way = (goal - here) with { Y = 0 };
        var distance = way.Length();
        // The distance is tested first, which also keeps the division from meeting zero. Dividing
        // Pace by the distance makes the speed the same near and far.
        if (distance > 0.15f && !IsBlocked(here, way / distance))
            return way * (Pace / distance);
        if (_haunt.OtherEnd is null)
            return default;
        // A blocked way is treated like an arrival: they rest, then head for the opposite end, and
        // the crate changes with them.
        _isBound = !_isBound;
        _restsUntil = (float)Time.Now + Rest;
        ShowLoad();
        return default;
    }

    /// <summary>Looked at a few times a second: a parked lorry doesn't go away.</summary>
    private bool IsBlocked(Vector3 here, Vector3 way)
    {
        // Between looks the way counts as free. At 1.3 per second they go about 0.4 in 0.3
        // seconds, well within the 0.9 that the last ray covered.
        if (Time.Now < _looksAhead)
            return false;
        _looksAhead = (float)Time.Now + 0.3f;
        return Physics.Raycast(here + Chest, way, 0.9f);
    }

    private void ShowLoad()
    {
        if (_crate is null)
            return;
        _crate.IsActive = _isBound;
        _animator.SetBool("IsCarrying", _isBound);
    }

    private void Talk()
    {
        if (_haunt.Serves is { } serves)
        {
            _animator.SetBool("IsTalking", serves());
            _animator.SetBool("IsEmoting", Time.Now < _wavesUntil);
        }
        if (_haunt.Pastime is not (Pastime.TalkFirst or Pastime.TalkSecond))
            return;
        // Both read the same clock, so a pair needs no link to each other. At 13 seconds 13 / 6
        // gives 2, even, and the first speaks; at 20 it gives 3, and the second does.
        var isFirstsTurn = (int)(Time.Now / Turns) % 2 == 0;
        var speaks = isFirstsTurn == (_haunt.Pastime == Pastime.TalkFirst);
        _animator.SetBool("IsTalking", speaks);
        _animator.SetBool("IsListening", !speaks);
    }

    private void Look()
    {
        var sees = false;
        if (Visitor.Live is { } visitor)
        {
            var eyes = visitor.Position + new Vector3(0, 1.55f, 0);
            var way = visitor.Position - Node.Position;
            sees = way.LengthSquared() < NoticesAt * NoticesAt && Vector3.Dot(way, Node.Forward) > 0;
            if (sees)
                _animator.Gaze = eyes;
        }
        // Only a gaze that has faded out entirely starts a wave. At 2 per second that takes half a
        // second from full, so losing sight of the visitor for a moment doesn't bring a second
        // greeting.
        if (sees && _gaze == 0)
            _wavesUntil = Time.Now + WaveSeconds;
        _gaze = Maths.MoveTowards(_gaze, sees ? 1 : 0, 2 * Time.Delta);
        _animator.GazeShare = _gaze;
    }
}
