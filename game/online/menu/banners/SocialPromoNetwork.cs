namespace Quarnby;

public enum SocialPromoNetwork
{
    Instagram = 0,
    Discord = 1,
}
