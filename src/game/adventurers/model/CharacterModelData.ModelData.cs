/*
 * Carries the numbers of an appearance from the game's data to the code that paints it, and
 * derives names from them. The names are put together anew at each read, so they follow a changed
 * property. IconPath is the one that AdventurerIcons files its portraits under.
 */
namespace OSTREL.Common;

public static partial class CharacterModelData
{
    /// <summary>
    /// What an adventurer looks like. Two people who look alike share one picture, whatever their rarity is.
    /// </summary>
    public struct ModelData(
        string race, string sex, string job, int headId, int bodyId, int faceId, int weaponId, int headColorId,
        int bodyColorId, int faceColorId, int weaponColorId, string rarity, string hash)
    {
        public ModelData(AdventurerData data)
            : this(
                data.Race, data.Sex, data.Job, data.HeadId, data.BodyId, data.FaceId, data.WeaponId, data.HeadColorId,
                data.BodyColorId, data.FaceColorId, data.WeaponColorId, data.Rarity, data.Hash)
        { }

        public string Race { get; set; } = race;
        public string Sex { get; set; } = sex;
        public string Job { get; set; } = job;
        public int HeadId { get; set; } = headId;
        public int BodyId { get; set; } = bodyId;
        public int FaceId { get; set; } = faceId;
        public int WeaponId { get; set; } = weaponId;
        public int HeadColorId { get; set; } = headColorId;
        public int BodyColorId { get; set; } = bodyColorId;
        public int FaceColorId { get; set; } = faceColorId;
        public int WeaponColorId { get; set; } = weaponColorId;
        public string Hash { get; set; } = hash;
        /// <summary>
        /// Decides in IsShiny whether the figure is shiny, but is left out of IconPath.
        /// </summary>
        public string Rarity { get; set; } = rarity;

        public readonly string GetCommonPath => $"{Race}_{Sex}_{Job}";
        /// <summary>
        /// D2 pads to two digits: body 5 gives SkinParts_105, body 12 gives SkinParts_112.
        /// </summary>
        public readonly string BodyPath => $"SkinParts_1{BodyId:D2}_{GetCommonPath}";
        public readonly string HelmetPath => $"SkinParts_2{HeadId:D2}_{GetCommonPath}";
        public readonly string FacePath =>
            $"SkinParts_3{FaceId:D2}_{(Race == "quessil" ? Race : "Common")}_{Sex}_Common";
        public readonly string WeaponPath => $"SkinParts_4{WeaponId:D2}_Common_Common_{Job}";
        /// <summary>
        /// A new property that changes the portrait must be added here, or two different looks
        /// would be handed the same picture. The marks between the numbers keep 1 and 12 apart from
        /// 11 and 2.
        /// </summary>
        public readonly string IconPath =>
            $"{Race}!{Sex}!{Job}@{HeadId}!{HeadColorId}@{BodyId}!{BodyColorId}@{FaceId}!{FaceColorId}"
            + $"@{WeaponId}!{WeaponColorId}";
    }
}
