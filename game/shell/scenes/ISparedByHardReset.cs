namespace Quarnby;

/// <summary>For components whose node stays when the way back to the menu clears all that outlives its scene.</summary>
public interface ISparedByHardReset;
