namespace QV.Content;

/// <summary>The settings and stages of practice battles against other players' heroes.</summary>
public sealed class Practice : Chapter
{
    public override void Write()
    {
        var practice = Data.PracticeBattleSettings;
        (practice.LocalizedDisplay, practice.GuildWarDefenderTeamDisplay, practice.MusicAssetId) = (Text("Skirmish"), Text("Defenders"), Music.Boss);
        (practice.AttackerSituationIds, practice.DefenderSituationIds) = ([Situations.Duel], [Situations.Defence]);
        (practice.GuildWarAttackerSituationIds, practice.GuildWarDefenderSituationIds) = ([Situations.Duel], [Situations.Defence]);
        (practice.GuildWarAttackerIconLeft, practice.GuildWarDefenderIconLeft) = (SkillTypeIds.Active, SkillTypeIds.Defence);
        practice.EnvironmentAssetIds = ["lamp_tower", "ember_bazaar", "grand_theatre"];
        practice.AffinityPercentageInitial = practice.AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1];
    }
}
