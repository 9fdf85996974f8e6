namespace Quarnby.Content;

public sealed record Island(Vector2[] Outline, float Top);
