namespace Quarnby;

/// <summary>
/// A request to one player of the room that waits for its answer, one at a time. It hears by itself when there is an answer, and when
/// none can come any more: the time is up, the other has left, or the room has ended.
/// </summary>
public class PendingRequest : Component
{
    /// <summary>The receiver refuses so long before the sender gives up: the time that its answer may take.</summary>
    private const float AnswerSeconds = 1;

    /// <summary>After a stall of this game the answer may be here, and not yet read.</summary>
    private const float GraceSeconds = 0.25f;

    /// <summary>The event that brings the answer.</summary>
    public byte answerCode;

    /// <summary>Called once for each request, with the answer, or null without one. What hangs on it is the owner's to settle.</summary>
    public Action<object?> ended = null!;

    /// <summary>The requests that were given up and whose answers are still to come, the oldest first.</summary>
    private readonly List<(int Target, Action<object?>? HearLate)> _givenUp = [];
    private Action<object?>? _hearLate;
    private double _timeout;
    private bool _isInGrace;

    public bool IsPending { get; private set; }
    public int Target { get; private set; }
    public string Nick { get; private set; } = "";

    protected override void Created()
    {
        Listen(Rooms.EventReceived, HandleEvent);
        Listen(Rooms.PlayerLeft, HandlePlayerLeft);
        Listen(Rooms.LeftRoom, HandleRoomGone);
        Listen(Rooms.Disconnected, HandleDisconnected);
    }

    protected override void Frame()
    {
        if (!IsPending || Time.RealNow < _timeout)
            return;
        if (!_isInGrace)
        {
            _timeout = Time.RealNow + GraceSeconds;
            _isInGrace = true;
            return;
        }
        _givenUp.Add((Target, _hearLate));
        End(null);
    }

    /// <summary>For the receiver. A request without a deadline has all the time.</summary>
    public static float SecondsUntil(int? deadline) =>
        deadline is { } at ? unchecked(at - Rooms.ServerTimestamp) / 1000f : float.PositiveInfinity;

    public bool CanBegin(int target) => Rooms.InRoom && target > 0 && !IsPending;

    /// <param name="hearLate">Gets the answer if it comes after the time-out.</param>
    /// <returns>The deadline on the room's clock, to be sent along.</returns>
    public int Begin(int target, string? nick, float seconds, Action<object?>? hearLate = null)
    {
        IsPending = true;
        Target = target;
        Nick = nick ?? "";
        _timeout = Time.RealNow + seconds;
        _isInGrace = false;
        _hearLate = hearLate;
        return unchecked(Rooms.ServerTimestamp + (int)((seconds - AnswerSeconds) * 1000));
    }

    private void End(object? answer)
    {
        if (!IsPending)
            return;
        IsPending = false;
        ended(answer);
    }

    /// <summary>Only the target's counts, and not one that belongs to an earlier request.</summary>
    private void HandleEvent(RoomEvent raised)
    {
        if (raised.Code != answerCode)
            return;
        var earlier = _givenUp.FindIndex(request => request.Target == raised.Sender);
        if (earlier >= 0)
        {
            var hearLate = _givenUp[earlier].HearLate;
            _givenUp.RemoveAt(earlier);
            hearLate?.Invoke(raised.Content);
        }
        else if (raised.Sender == Target)
            End(raised.Content ?? false);
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        _givenUp.RemoveAll(request => request.Target == player.ActorNumber);
        if (player.ActorNumber == Target)
            End(null);
    }

    private void HandleRoomGone()
    {
        _givenUp.Clear();
        End(null);
    }

    private void HandleDisconnected(DisconnectCause cause) => HandleRoomGone();
}
