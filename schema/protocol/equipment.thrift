namespace csharp QV.Protocol

include "../profile/collection.thrift"
include "../profile/rewards.thrift"

const string ForgeCraftUrl = "forge/craft"
const string ForgeCraftAllUrl = "forge/craftall"
const string SkinEquipUrl = "skin/equip"
const string EquipTeamGroupsUrl = "team/equipTeamGroups"
const string EquipTeamsUrl = "team/equip"
const string FeaturedHeroesEquipUrl = "featuredheroes/equip"

struct ForgeCraftRequest {
  1: required string craftingRecipeId
  2: optional string forcedIngredientId
} (path = "ForgeCraftUrl")

struct ForgeCraftAllRequest {
  1: required list<string> craftingRecipeId
} (path = "ForgeCraftAllUrl", response = "ForgeCraftResponse")

struct ForgeCraftResponse {
  1: required list<rewards.Reward> rewards
}

struct SkinEquipRequest {
  1: required string heroId
  2: required string skinId
} (path = "SkinEquipUrl")

struct SkinEquipResponse {}

struct EquipTeamGroupsRequest {
  1: required list<collection.TeamGroup> teamGroups
} (path = "EquipTeamGroupsUrl")

struct EquipTeamGroupsResponse {}

struct EquipTeamsRequest {
  1: required list<collection.Team> teams
} (path = "EquipTeamsUrl")

struct EquipTeamsResponse {}

struct FeaturedHeroesEquipRequest {
  1: required list<string> heroes
} (path = "FeaturedHeroesEquipUrl")

struct FeaturedHeroesEquipResponse {}
