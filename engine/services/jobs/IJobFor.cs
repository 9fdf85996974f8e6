namespace Quarnby.Engine;

/// <summary>Work for <see cref="Jobs.For"/>: items that don't depend on each other.</summary>
public interface IJobFor
{
    void Execute(int index);
}
