namespace Quarnby;

// What its buttons promise, and what is said afterwards.
public static partial class RigServiceAdOffer
{
    public static string RigButtonLabel(int need) =>
        need switch
        {
            NeedRepair => Loc.GetOr("ad_btn_rig_service_repair", "Ремонт (реклама)"),
            NeedBoth => Loc.GetOr("ad_btn_rig_service_both", "Ремонт + бак (реклама)"),
            _ => Loc.GetOr("ad_btn_rig_service_fuel", "Полный бак (реклама)"),
        };

    public static string RigButtonVipLabel(int need) =>
        need switch
        {
            NeedRepair => Loc.GetOr("ad_btn_rig_service_repair_vip", "Ремонт · VIP"),
            NeedBoth => Loc.GetOr("ad_btn_rig_service_both_vip", "Ремонт + бак · VIP"),
            _ => Loc.GetOr("ad_btn_rig_service_fuel_vip", "Полный бак · VIP"),
        };

    public static string ServiceAllButtonLabel(Result plan) =>
        plan.rigs < plan.needy
            ? Loc.GetOr("ad_btn_rig_service_some", "Обслужить {0} из {1} за рекламу — ${2}", plan.rigs, plan.needy, Worth(plan))
        : plan.capped ? Loc.GetOr("ad_btn_rig_service_upto", "Обслужить на ${0} за рекламу", Worth(plan))
        : Loc.GetOr("ad_btn_rig_service_all", "Обслужить все за рекламу — ${0}", Worth(plan));

    public static string ServiceAllButtonVipLabel(Result plan) =>
        plan.rigs < plan.needy
            ? Loc.GetOr("ad_btn_rig_service_some_vip", "Обслужить {0} из {1} · VIP — ${2}", plan.rigs, plan.needy, Worth(plan))
        : plan.capped ? Loc.GetOr("ad_btn_rig_service_upto_vip", "Обслужить на ${0} · VIP", Worth(plan))
        : Loc.GetOr("ad_btn_rig_service_all_vip", "Обслужить все · VIP — ${0}", Worth(plan));

    public static string RigResultText(Result result) =>
        result.repaired == 0 ? Loc.GetOr("ad_rig_refueled", "Бак залит: +{0} л — бесплатно!", result.liters)
        : result.liters == 0 ? Loc.GetOr("ad_rig_repaired", "Вышка отремонтирована — бесплатно!")
        : Loc.GetOr("ad_rig_serviced", "Вышка отремонтирована, бак залит (+{0} л) — бесплатно!", result.liters);

    public static string ServiceAllResultText(Result result) =>
        result.capped
            ? Loc.GetOr(
                "ad_rig_service_all_capped",
                "Обслужено вышек: {0} на ${1} — это предел одного просмотра",
                result.rigs,
                Worth(result)
            )
            : Loc.GetOr("ad_rig_service_all_done", "Обслужено вышек: {0} — ремонт и топливо на ${1}", result.rigs, Worth(result));

    public static string NothingToServiceText() =>
        Loc.GetOr("ad_rig_service_nothing", "Обслуживать уже нечего — просмотр не списан с лимита");

    private static string Worth(Result result) => $"{result.value:N0}";
}
