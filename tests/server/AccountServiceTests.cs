using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.Tests.Resident;

namespace Quarnby.Tests;

public sealed class AccountServiceTests : IDisposable
{
    private readonly StageServer _server = new();

    public void Dispose() => _server.Dispose();

    [Fact]
    public void A_password_lets_another_installation_become_the_user_for_good_and_is_kept_nowhere()
    {
        var (ada, guest) = (_server.AddResident().Named("Ada"), _server.AddResident());
        guest.Link.Ask(new ListenToChildren(1, $"mail/{guest.Id}", 50));
        guest.Link.Take<ChildrenChanged>();

        Assert.Equal(new(ada.Id, "Ada"), guest.Link.Ask(new LinkAccount("aDA", Password, MayCreate: true)));
        Assert.Equal(Refusal.Denied, guest.Link.RefusalOf(new ReadValue($"mail/{ada.Id}"))?.Code);
        guest.Link.Ask(new SwitchUser());

        Assert.Equal(new(ada.Id, "Ada"), _server.Link(guest.Link.Secret).Ask(new SignIn()));
        ada.Link.Ask(ada.Letter(_server.Now, guest.Id));
        Assert.Empty(guest.Link.Take<ChildrenChanged>());
        _server.Stop();
        Assert.All(Directory.GetFiles(_server.Options.DataFolder), static file => Assert.DoesNotContain(Password, File.ReadAllText(file)));
    }

    [Fact]
    public void Nobody_gets_in_without_the_password_and_guessing_is_slow()
    {
        var (ada, thief) = (_server.AddResident().Named("Ada"), _server.AddResident().Link);
        Assert.Equal(Refusal.Denied, ada.Link.RefusalOf(new LinkAccount("Other", Password, MayCreate: true))?.Code);
        Assert.Equal(LinkAccount.WrongPassword, thief.RefusalOf(new LinkAccount("Adda", Password, MayCreate: false))?.Code);
        for (var guess = 0; guess < 3; guess++)
            Assert.Equal(LinkAccount.WrongPassword, thief.RefusalOf(new LinkAccount("Ada", $"password {guess}", MayCreate: false))?.Code);

        Assert.Equal(Refusal.Denied, thief.RefusalOf(new SwitchUser())?.Code);
        Assert.Equal(LinkAccount.WrongPassword, Guess(thief)?.Code);
        Assert.Equal(Refusal.TooFast, Guess(thief)?.Code);

        // With ever new guests neither, though a whole class may sign up at once.
        var guests = Enumerable.Range(0, Limits.PasswordAttemptsOfOneAddress.Burst).Select(_ => _server.AddResident().Link).ToArray();
        Assert.Equal(Refusal.TooFast, Array.ConvertAll(guests, Guess)[^1]?.Code);

        static Refusal? Guess(BareLink link) => link.RefusalOf(new LinkAccount("Ada", "some password", MayCreate: false));
    }

    [Fact]
    public void New_installations_are_rationed_and_known_ones_are_not()
    {
        var links = Enumerable.Range(0, Limits.NewInstallations.Burst + 1).Select(_ => _server.Link()).ToArray();
        Assert.Equal(Limits.NewInstallations.Burst, links.Count(static link => link.RefusalOf(new SignIn()) is null));
        Assert.Null(_server.Link(links[0].Secret).RefusalOf(new SignIn()));
    }
}
