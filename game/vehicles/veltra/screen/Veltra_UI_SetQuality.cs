namespace Quarnby;

/// <summary>Chooses the quality of the picture among the driving options, once there are levels of it.</summary>
[Pending]
public sealed class Veltra_UI_SetQuality : Component;
