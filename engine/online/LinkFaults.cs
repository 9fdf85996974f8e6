using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>What a bad network does, for a test to order. Counted in frames, from the next one on.</summary>
public sealed class LinkFaults
{
    private long _incomingHeldThrough = -1;
    private long _outgoingHeldThrough = -1;
    private long _cutThrough = -1;
    private Func<Envelope, bool>? _loses;
    private bool _cutsAtLoss;

    internal bool HoldsIncoming => Time.FrameNumber <= _incomingHeldThrough;
    internal bool HoldsOutgoing => Time.FrameNumber <= _outgoingHeldThrough;
    internal bool IsCut => Time.FrameNumber <= _cutThrough;

    /// <summary>Messages wait, and then arrive all at once and in order.</summary>
    public void Hold(int frames, bool incoming = true, bool outgoing = true)
    {
        if (incoming)
            _incomingHeldThrough = Time.FrameNumber + frames;
        if (outgoing)
            _outgoingHeldThrough = Time.FrameNumber + frames;
    }

    /// <summary>The link breaks with all that is under way, and no new one comes about for so long.</summary>
    public void Cut(int frames = 1) => _cutThrough = Time.FrameNumber + frames;

    /// <summary>The next such message from the server never arrives; the link stays.</summary>
    public void Lose<T>(Func<T, bool>? which = null)
        where T : IMessage
    {
        _loses = envelope => envelope.Open() is T message && which?.Invoke(message) != false;
        _cutsAtLoss = false;
    }

    /// <summary>The server carries out the next request other than a ping, but the link breaks before the answer is here.</summary>
    public void LoseAnswer()
    {
        _loses = envelope => envelope.Request != 0 && envelope.Open() is not Pong;
        _cutsAtLoss = true;
    }

    internal bool Loses(Envelope envelope)
    {
        if (_loses?.Invoke(envelope) != true)
            return false;
        _loses = null;
        if (_cutsAtLoss)
            Cut(frames: 0);
        return true;
    }
}
