namespace Lamplight.Tests.Rules;

partial class ContentTests
{
    /// <summary>
    /// What names what: a table, and the fields whose values are ids of it. A field without a table is meant wherever it stands,
    /// except in tables that have a line of their own for it.
    /// <list type="bullet">
    /// <item><c>a|b</c> one of these; <c>a.field</c> another field than the id</item>
    /// <item><c>field?other=1+2</c> only in rows where the other field is 1 or 2</item>
    /// <item><c>field/1</c> only that part of "x,y" or "x_y", or that entry of a list</item>
    /// <item><c>field:CODE</c> in lists that begin with the code, all that follows</item>
    /// <item><c>-</c> nothing: here the field means something else</item>
    /// </list>
    /// </summary>
    const string References = """
        cfgCurrency: currency curMap costCurMap costMap currencyMap needCurrency needCurMap needCurrencyMap giveCurMap checkInGiveCurMap payCurMap
        cfgCurrency: makeCurMap outCurMap unlockCurMap upgradeCurrency repairCurrency refreshCostMapList speedupCost speedupCostMapList tenCostMap money
        cfgCurrency: coins friendCoins devCostMap sellCur currencyDayLimit expressSlowCostCurMap expressFastCostCurMap dayTaskRefreshCost playDayLimit
        cfgCurrency: cfgExploreEvents.cost cfgClerkRoom.cost cfgCatBowl.cost cfgCatLitter.cost cfgProps.key?type=1 cfgRewards.item?rewardType=T1
        cfgCurrency|cfgProps: cfgShopGoods.needCurrencyMap
        cfgProps: itemMap needItemMap needItem returnMap giveItemMap costItemMap needIngredItem needIngredIds require card dropBoss dropEnemy leaseRes
        cfgProps: cfgCurrency.prop cfgRecipes.rewardId cfgRecipes.items cfgExploreArea.material cfgStateBuff.food cfgMission.imgParam?imgType=0
        cfgProps: fmClth mClth cfgRewards.item?rewardType=T2+T16 cfgFood.foodId cfgFoodDetail.id cfgMaterial.id cfgSeeds.id cfgFish.id cfgClerkFrag.id cfgTutorialQuest.param?type=4
        cfgProps: cfgRoomFURN.Id cfgLodgerClothes.Id cfgCards.Id cfgLodgerWeddingDress.Id cfgLodgerGifts.Id cfgAreaFacilityBase.Id cfgPuffChest.Id
        cfgProps: CfgFertilizer.id cfgCatboatTicket.id cfgCarriers.id cfgExploreItems.id cfgFishItem.id CfgClerkItems.id cfgCatTrainItem.id cfgPropWishSeed.id
        cfgFoodDetail: cfgProps.key?type=14+30 cfgLodger.food foodId
        cfgLodgerGifts: cfgProps.key?type=15 exNormalItems exSpecialItems
        cfgLodgerClothes: cfgProps.key?type=17 cfgLodgerDLC.cloth defaultClothes clothId
        cfgRoomFURN: cfgProps.key?type=19 cfgActionMulti.furniture defaultFurn fid jiaju_tz.fc
        cfgMaterial: cfgProps.key?type=22 cfgExploreMap.material
        cfgAreaFacilityBase: cfgProps.key?type=27 cfgBubbleText.thing cfgActionMulti.facility conditions:LC024 cfgTutorialQuest.param?type=11+15
        cfgAreaFacilityBase|cfgRoomFURN: cfgAreaFacilities.Id fc
        cfgAreaFacilities: cfgAreaFacilityBase.Id
        cfgClerkFrag: cfgProps.key?type=12 cfgClerks.needItem
        CfgClerkItems: cfgProps.key?type=13
        cfgSeeds: cfgProps.key?type=23
        cfgFishItem: cfgProps.key?type=24
        cfgFish: cfgProps.key?type=25
        cfgPropWishSeed: cfgProps.key?type=28
        cfgExploreItems|cfgCarriers: cfgProps.key?type=29 exprop
        cfgCatTrainItem: cfgProps.key?type=33
        CfgFertilizer: cfgProps.key?type=35
        cfgCatboatTicket: cfgProps.key?type=36
        cfgPuffChest: cfgProps.key?type=40
        cfgThemes: theme suit fur1 fur2 fur3 cfgExploreMap.furniture cfgExploreMap.cloth cfgSwitch.unlockId?switchType=S7 jiaju_tz.key hunli_tz.key
        cfgThemes|cfgActivity.facility: FacilitySuit.key
        hunli_tz: cfgWeddings.theme
        FacilitySuit: cfgActivity.facility
        cfgRewards: rewardId reachReward dailyReward baseReward highReward drop fishes flydogRewards AptTaskBonus AptTaskBonusWeekend
        cfgRewards: cfgVipCard.reward cfgApartmentLevel.reward cfgQuestGroup.reward cfgGodStatue.reward cfgSign.reward cfgDrawBonus.reward
        cfgRewards: cfgRewards.item?rewardType=T3
        cfgRewards|cfgSwitch: cfgShopGoods.rewardId
        cfgShop: shopId fShopId nextId cfgSwitch.unlockId?switchType=S20
        cfgRedeem: redeem
        cfgShopGoods: cfgTriggerGoods.goods cfgSwitch.unlockId?switchType=S31
        cfgVipCard: adFreeCardId cfgRewards.item?rewardType=T14
        cfgAd.type: adFillId
        cfgDPool: pool cfgDrawBonus.id
        cfgSwitch: showUnlock locked cfgStrategyWords.unlock cfgFishArea.unlockId conditions:LC021
        cfgSwitch.unlockId: unlockReq reqUnlock unlockID cfgApartmentLevel.unlock cfgAction.unlock cfgSocialActivity.unlock cfgTutorialQuest.param?type=2
        cfgRecipes: cfgSwitch.unlockId?switchType=S4+S17+S18
        cfgRecipes|cfgMuseum|cfgUserAvatarBg: cfgRewards.item/1?rewardType=T7 af
        cfgFood.recipeId: cfgSwitch.unlockId?switchType=S8
        cfgFood.foodId: recipe
        cfgLodger: Lodg lodger about availableLodgers lodgerBelong lodger1 cfgCollection.id/0?type=2 cfgTutorial.roleID?roleType=2 cfgRewards.item?rewardType=T11
        -: cfgMultiBubbleText.lodger
        cfgLodger|cfgNpc|cfgClerks: agentId
        cfgSwitch|cfgLodger: successReward
        cfgLodgerTag: actTag lodger1_tag cfgLodger.tag cfgAction.tag cfgLodgerPurpose.tag
        cfgLodgerGiftType: giftType
        cfgLodgerCharacter: character
        cfgConstellation: star
        cfgRelation: cfgActionMulti.relation cfgChat.relation cfgStoryProperty.relation/0
        cfgStoryPackage: packageId storyPack groupId
        cfgStories: storiesId storyId noStory cfgActionSleep.story cfgChat.story
        cfgStoryProperty: prepose cfgStories.storyId
        cfgWeddings: wedId
        cfgChat: cfgChatContent.id
        cfgChat.group: chat pchat vchat
        cfgChatContent: cfgChat.id
        cfgRelationQA: cfgRelationQAWords.id
        cfgRelationQAWords: cfgRelationQA.id
        cfgBubbleText: talkMap
        cfgMultiBubbleText: bubble_trigger bubble_end
        cfgDialog.type: cfgLodgerWish.dialog
        cfgContext: atk atkS atkF atkC hit hitC miss cfgEnemy.sp cfgClerks.sp startC endC failC foodWords nfoodWords clothWords
        cfgLodgerDiaryBg: cfgLodgerDiary.bg
        cfgContext: giftNormalWords giftSpecialWords giftNormalWords2 giftSpecialWords2
        cfgStateBuff: debuff status buffKey
        cfgAction: base_act nextAct
        cfgActGroup: actGroup
        cfgActArea: scene
        cfgActionSleepCheck: sleep_act sleepId
        cfgActionSleep.sleepId: cfgActionSleepCheck.id
        cfgActionMultiDetail: detail_list
        cfgActionMultiEffect: cfgActionMultiDetail.effect
        CfgActionAnim.tag: tagAnim
        areaActionPoint.group: actionGroup cfgAction.group cfgActionSleep.group cfgActionMultiDetail.group cfgLodgerPurpose.group
        cfgAreaFacilityBase.action: cfgLodgerTag.effect conditions:LC057
        SkelResource.Anim|SkelResource.EffectID: anim animation cfgActGroup.ani anim1 anim2 anim_trigger2 walk1 walk2 CfgActionAnim.ID cfgStateBuff.move
        SkelResource.Type: cfgFoodDetail.anim
        cfgArea: scenePos/0 cfgActArea.area cfgSwitch.unlockId?switchType=S2
        cfgArea.enumArea: area cfgPickPoints.areaId
        cfgWeather: weather
        cfgWeather.type: cfgWeatherRes.type
        cfgLodgerPurpose: mission occurId
        cfgPurposeBubble: bubble
        cfgLodgerGame: acceptGameId selectGameId
        cfgMissionGroup: optGroupId
        cfgAchive: achvId tasks parent
        cfgQuestGroup: cfgQuestGroup.parent
        cfgAchiveStats: statMap/0
        cfgZLPeriod: cfgZL.id cfgSwitch.unlockId?switchType=S21
        cfgCycle: cycleId cfgRechargeTotals.aid
        cfgCycle|cfgDPool: cfgSocialActivity.cycleId
        cfgOperateActivity: aid
        cfgSocialActivity: act
        cfgActivity: schmes
        cfgClerks: clerk templateId cfgCatNameFirst.cat cfgCatNameLast.cat cfgRewards.item?rewardType=T9
        cfgCatNameFirst: cfgClerks.id
        cfgCatNameLast: cfgClerks.id
        cfgCatEquip: defaultslot
        cfgClerkSkill: skills cfgClerkSkillLevel.id
        cfgClerkSkillLevel: cfgClerkSkill.id
        cfgNpc: npc npcRes cfgAdvTask.npcId cfgTutorial.roleID?roleType=3 cfgMission.imgParam?imgType=1 cfgSwitch.unlockId?switchType=S10
        cfgNpcResource: rscId
        cfgEnemy: boss bossId cfgMission.imgParam?imgType=2 cfgSwitch.unlockId?switchType=S25
        cfgExploreMap: mapId
        cfgExploreArea: areaId cfgExploreMap.area cfgSwitch.unlockId?switchType=S6
        cfgTerrain: terrainId
        cfgAdvPoints: pointId edges cfgSwitch.unlockId?switchType=S32
        cfgExploreDialog: startD endD failD pb cfgCollection.dialog
        cfgCollection: cfgExploreArea.story
        cfgCollection|cfgStoryProperty: cfgSwitch.unlockId?switchType=S13+S14
        cfgCollectionTxt: text
        cfgMuseum: cfgSwitch.unlockId?switchType=S9
        cfgMuseumType: tid
        cfgSgFlight: cfgSgFlight.next selfNext speedUp
        cfgSmallGames|cfgSmallGameMutli: cfgSwitch.unlockId?switchType=S22
        cfgCarriers: cfgSwitch.unlockId?switchType=S5
        cfgCatboat: cfgSwitch.unlockId?switchType=S12
        cfgJxw: cfgSwitch.unlockId?switchType=S23
        cfgJxwArea: cfgSwitch.unlockId?switchType=S24
        cfgUserAvatar: cfgSwitch.unlockId?switchType=S26
        cfgUserAvatarBg: cfgSwitch.unlockId?switchType=S27
        cfgFishArea: cfgSwitch.unlockId?switchType=S29
        cfgPhotography: cfgSwitch.unlockId?switchType=S30
        cfgVisitHost: cfgSwitch.unlockId?switchType=S33
        cfgVisitFairy: cfgSwitch.unlockId?switchType=S34
        cfgLodgerSpecialAction: cfgSwitch.unlockId?switchType=S35
        """;

    /// <summary>Tables in which several rows have the same id. Anywhere else the second one would never be found.</summary>
    const string Shared = """
        cfgActGroup cfgActionMultiEffect cfgBook cfgBubbleText cfgCatNameFirst cfgCatNameLast cfgChatContent cfgClerkSkillLevel cfgCollectionTxt
        cfgDialog cfgDrawBonus cfgExploreDialog cfgGuide cfgMultiBubbleText cfgRelation cfgRelationQAWords cfgRewards cfgRoomFURNModule cfgStories
        cfgTutorial cfgWeatherRes cfgZL areaActionPoint SkelLodgerEmotion SkelResourceClerk SkelResourceClothes
        FacilitySuit jiaju_tz hunli_tz
        """;
}
