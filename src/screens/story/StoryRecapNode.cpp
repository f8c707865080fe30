/*
 * On a click it opens one of two addresses in the device's browser, chosen by locale at that
 * moment; any locale but "CN" gets the general one.
 */
#include "screens/story/StoryRecapNode.h"

#include "core/device/Parameters.h"
#include "engine/device/Device.h"
#include "engine/types/TypeBuilder.h"

void StoryRecapNode::Describe(engine::TypeBuilder<StoryRecapNode>& type)
{
    type.Field("m_address", &StoryRecapNode::m_address)
        .Field("m_chineseAddress", &StoryRecapNode::m_chineseAddress)
        .Method("OnButtonClicked", &StoryRecapNode::OnButtonClicked);
}

void StoryRecapNode::OnButtonClicked()
{
    engine::Device::OpenLink(Brenzo::Core::Parameters::Locale() == "CN" ? m_chineseAddress : m_address);
}
