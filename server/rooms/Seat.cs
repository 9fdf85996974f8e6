namespace Quarnby.Server;

internal sealed class Seat(int actor, Applicant applicant, string nickname)
{
    public int Actor => actor;
    public Guid Ticket => applicant.Addressee.Ticket;
    public string InstallationId => applicant.InstallationId;
    public bool IsUser => applicant.IsUser;
    public string Nickname => nickname;
    public PropertyStore Properties { get; } = new(Limits.PlayerProperties, Limits.PlayerPropertyBytes);
    public Announce? Announcement { get; set; }

    public Occupant ToOccupant() => new(Actor, Nickname, Properties.ToArray(), Announcement);
}
