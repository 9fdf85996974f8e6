namespace Quarnby;

/// <summary>Marks a zone with offers of its own: standing in it doesn't bring what lies above it in the tree within reach.</summary>
public interface IInteractionZoneTrigger : IAlive;
