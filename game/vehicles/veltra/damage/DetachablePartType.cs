namespace Quarnby;

public enum DetachablePartType
{
    Hood,
    Trunk,
    Door,
    Bumper_F,
    Bumper_R,
    Other,
}
