namespace Quarnby.Engine;

/// <summary>A signal of any shape.</summary>
public interface ISignal
{
    IEnumerable<Delegate> Heard { get; }

    void Leave(Delegate listener);
}
