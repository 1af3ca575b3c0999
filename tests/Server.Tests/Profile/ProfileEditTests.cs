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
        Press("GUILD INVITES OK");
        Press("SAVE CHANGES");
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("Always sits in the first row") && Shows("Cheap Seats"));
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
}
