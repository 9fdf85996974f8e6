namespace Quarnby.Engine;

/// <summary>Something that can be destroyed while others still hold it: a <see cref="Node"/> or a <see cref="Component"/>.</summary>
public interface IAlive
{
    bool IsDestroyed { get; }
}
