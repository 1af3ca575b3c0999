namespace QV;

public sealed class PlayerProfileSceneModel() : PlaceModel(Scene.PlayerProfile, "PLAYER_PROFILE")
{
    public static PlayerProfileSceneModel ViewMyProfile() => new();
}
