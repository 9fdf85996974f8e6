/*
 * Tells a node's subject apart; Center and Profession nodes carry none.
 */
namespace Quarnby;

public enum TalentTreeNodeKind
{
    Center = 0,
    Profession = 1,
    Skill = 2,
    Option = 3,
    Hybrid = 4,
}
