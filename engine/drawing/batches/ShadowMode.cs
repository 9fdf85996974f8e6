/*
 * Cameras skip ShadowsOnly and lights skip Off; TwoSided turns face culling off for both.
 */
namespace Quarnby.Engine;

public enum ShadowMode
{
    Off,
    On,
    TwoSided,
    ShadowsOnly,
}
