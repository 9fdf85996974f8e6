/*
 * Takes requests for flat and positioned sounds; both bodies are empty, so calls have no effect.
 */
namespace Quarnby;

/// <summary>Plays sounds by name.</summary>
[Pending]
public static class GameSfx
{
    public static void Play2D(string id, float volume = 1, float minInterval = 0) { }
    public static void Play3D(string id, Vector3 position, float volume = 1, float minDistance = 2, float maxDistance = 25, float minInterval = 0) { }
}
