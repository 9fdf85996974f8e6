/*
 * Cut takes the next view at once; EaseInOut does too when the blend's seconds are 0 or less.
 */
namespace Quarnby.Engine;

public enum BlendStyle
{
    Cut,
    EaseInOut,
}
