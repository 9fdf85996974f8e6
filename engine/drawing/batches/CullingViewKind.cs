/*
 * Its value indexes the two answers of a BatchGroup, so a third kind needs a third answer.
 */
namespace Quarnby.Engine;

public enum CullingViewKind
{
    Camera,
    Light,
}
