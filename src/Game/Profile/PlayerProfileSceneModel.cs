namespace QV;

public sealed class PlayerProfileSceneModel() : PlaceModel(Scene.PlayerProfile, "PLAYER_PROFILE")
{
    public override string Title => $"{PlaceholderTitles.Profile}";

    public static PlayerProfileSceneModel ViewMyProfile() => new();
}
