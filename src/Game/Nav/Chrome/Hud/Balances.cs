using QV.Profile;

namespace QV;

/// <summary>What the bars tell of the player's profile besides what that says itself.</summary>
internal static class Balances
{
    extension(Player player)
    {
        /// <summary>How far it is to the next rank, from 0 to 1.</summary>
        public float RankProgress
        {
            get
            {
                var (from, to) = (player.GetXpToRank(player.Stats?.Level ?? 0), player.GetXpToNextPlayerRank());
                return to > from ? Math.Clamp((float)(player.GetXp() - from) / (to - from), 0, 1) : 1;
            }
        }
    }
}
