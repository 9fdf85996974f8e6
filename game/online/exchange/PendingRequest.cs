namespace Quarnby;

/// <summary>
/// A request to one player of the room that waits for its answer, one at a time. Whatever ends it answers true once;
/// the caller then settles what hangs on it.
/// </summary>
public class PendingRequest
{
    /// <summary>The receiver refuses so long before the sender gives up: the time that its answer may take.</summary>
    private const float AnswerSeconds = 1;

    /// <summary>After a stall of this game the answer may be here, and not yet read.</summary>
    private const float GraceSeconds = 0.25f;

    /// <summary>The requests that were given up and whose answers are still to come, the oldest first.</summary>
    private readonly List<(int Target, Action<object?>? HearLate)> _givenUp = [];
    private Action<object?>? _hearLate;
    private double _timeout;
    private bool _isInGrace;

    public bool IsPending { get; private set; }
    public int Target { get; private set; }
    public string Nick { get; private set; } = "";

    /// <summary>For the receiver. A request without a deadline has all the time.</summary>
    public static float SecondsUntil(int? deadline) =>
        deadline is { } at ? unchecked(at - Rooms.ServerTimestamp) / 1000f : float.PositiveInfinity;

    public bool CanBegin(int target) => Rooms.InRoom && target > 0 && !IsPending;

    /// <param name="hearLate">Gets the answer if it comes after the time-out.</param>
    /// <returns>The deadline on the room's clock, to be sent along.</returns>
    public int Begin(int target, string? nick, float seconds, Action<object?>? hearLate = null)
    {
        (IsPending, Target, Nick) = (true, target, nick ?? "");
        (_timeout, _isInGrace, _hearLate) = (Time.RealNow + seconds, false, hearLate);
        return unchecked(Rooms.ServerTimestamp + (int)((seconds - AnswerSeconds) * 1000));
    }

    /// <summary>Call it for every answer. Only the target's counts, and not one that belongs to an earlier request.</summary>
    public bool TakeAnswer(RoomEvent answer)
    {
        var earlier = _givenUp.FindIndex(request => request.Target == answer.Sender);
        if (earlier < 0)
            return EndFor(answer.Sender);
        var hearLate = _givenUp[earlier].HearLate;
        _givenUp.RemoveAt(earlier);
        hearLate?.Invoke(answer.Content);
        return false;
    }

    /// <summary>Ask once a frame.</summary>
    public bool TakeTimeOut()
    {
        if (!IsPending || Time.RealNow < _timeout)
            return false;
        if (!_isInGrace)
        {
            (_timeout, _isInGrace) = (Time.RealNow + GraceSeconds, true);
            return false;
        }
        _givenUp.Add((Target, _hearLate));
        return EndFor(Target);
    }

    /// <summary>For a room that was left or lost: no answer comes any more.</summary>
    public bool EndWithRoom()
    {
        _givenUp.Clear();
        return EndFor(Target);
    }

    /// <summary>Ends it if it went to this player.</summary>
    public bool EndFor(int actor)
    {
        if (!IsPending || actor != Target)
            return false;
        IsPending = false;
        return true;
    }
}
