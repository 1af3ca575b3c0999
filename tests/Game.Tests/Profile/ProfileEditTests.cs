using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class ProfileEditTests : ScreenTest
{
    [Fact]
    public void A_saved_bio_is_on_the_profile()
    {
        Open(PlayerProfileSceneModel.ViewMyProfile());
        Open(NavigationUtil.Need("ProfileEdit"));
        Driver.Below<InputField>().Single().Text = " Always sits in the first row ";
        Press("CHOOSE LOCATION");
        Press("Cheap Seats");
        PressArrow();
        Press("SAVE CHANGES");
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("Always sits in the first row") && Shows("Cheap Seats"));
        Assert.Equal(InvitationType.Block, Me.Bio!.InvitationType);
    }

    [Fact]
    public void The_form_keeps_its_entries_while_another_screen_is_open()
    {
        Open(new ProfileEditSceneModel());
        Driver.Below<InputField>().Single().Text = "Half a sentence";
        PressArrow();
        Open(PlayerProfileSceneModel.ViewMyProfile());
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal("Half a sentence", Driver.Below<InputField>().Single().Text);
        Assert.True(Shows("NO GUILD INVITES"));
    }

    [Fact]
    public void An_invalid_bio_is_not_sent()
    {
        Open(new ProfileEditSceneModel());
        Press("SAVE CHANGES");
        Assert.True(Shows("required"));
        Press("CHOOSE LOCATION");
        Press("Lamp Room");
        Driver.Below<InputField>().Single().Text = new('a', Data.Settings.PlayerBioMaxLength + 1);
        Press("SAVE CHANGES");
        Assert.True(Shows($"max {Data.Settings.PlayerBioMaxLength} characters"));
        Assert.Equal("", Me.Bio!.LocationId);
    }

    private void PressArrow()
    {
        var box = Driver.Below<Label>().Single(static label => label.Text == "GUILD INVITES OK").Object.Parent!;
        World.Tap(box.GetAllBelow<DarkenButton>()[^1].Object);
        Settle();
    }
}
