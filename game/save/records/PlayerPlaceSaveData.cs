/*
 * Stores a position and a heading as plain data.
 */
namespace Quarnby;

public sealed class PlayerPlaceSaveData
{
    public Vector3 position;
    public float heading;
}
