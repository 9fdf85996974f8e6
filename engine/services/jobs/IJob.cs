namespace Quarnby.Engine;

/// <summary>Work for <see cref="Jobs.Schedule"/>. It may run on another thread, so it touches no node.</summary>
public interface IJob
{
    void Execute();
}
